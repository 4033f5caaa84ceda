import type { ReactNode } from 'react';

interface FieldProps {
  /** The id of the control inside. */
  id: string;
  label: ReactNode;
  /** A sign after the label, such as who wrote the text. */
  mark?: ReactNode;
  /** A sentence below the control. */
  hint?: ReactNode;
  /** What is wrong with the value, instead of the hint. */
  problem?: string | false | null;
  className?: string;
  children: ReactNode;
}

/** A label, a control and one sentence about it. The control names the sentence: see `about`. */
export function Field({ id, label, mark, hint, problem, className, children }: FieldProps) {
  return (
    <div className={className ? `field ${className}` : 'field'}>
      <label htmlFor={id}>
        {label}
        {mark && <> {mark}</>}
      </label>
      {children}
      {(problem || hint) && (
        <span id={`${id}-about`} className={problem ? 'problem' : 'hint'}>
          {problem || hint}
        </span>
      )}
    </div>
  );
}

/** What a control inside a Field says of itself to a screen reader. */
export const about = ({ id, hint, problem }: Pick<FieldProps, 'id' | 'hint' | 'problem'>) => ({
  id,
  'aria-describedby': problem || hint ? `${id}-about` : undefined,
  'aria-invalid': problem ? true : undefined,
});
