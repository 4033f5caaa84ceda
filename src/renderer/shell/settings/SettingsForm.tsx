import { Button, DialogFoot, Field, isTypingTarget, useOnce } from '@renderer/kit';
import type { FormEvent, KeyboardEvent, ReactNode } from 'react';

interface SettingsFormProps {
  /** After a failure, which answers `undefined`, the dialog stays open with what was typed. */
  onSave: () => Promise<unknown>;
  onRemove?: () => Promise<unknown>;
  /** Another way to end the dialog, such as back to what is usual. */
  reset?: { label: string; disabled: boolean; run: () => Promise<unknown> };
  onClose: () => void;
  canSave: boolean;
  /** Why it can't be saved, beside the button. */
  whyNot?: string;
  saveLabel?: string;
  children: ReactNode;
}

/** The fields of a settings dialog, stored together by one button. */
export function SettingsForm({
  onSave,
  onRemove,
  reset,
  onClose,
  canSave,
  whyNot,
  saveLabel = 'Save',
  children,
}: SettingsFormProps) {
  const [closeAfter, isBusy] = useOnce(async (change: () => Promise<unknown>) => {
    if ((await change()) !== undefined) onClose();
  });
  const save = (event: FormEvent) => {
    event.preventDefault();
    void closeAfter(onSave);
  };
  return (
    <form className="settings-form" onSubmit={save} onKeyDown={saveByKey}>
      {children}
      <DialogFoot
        left={
          <>
            {onRemove && (
              <Button look="danger" disabled={isBusy} onClick={() => void closeAfter(onRemove)}>
                Move to History
              </Button>
            )}
            {reset && (
              <Button
                disabled={reset.disabled || isBusy}
                onClick={() => void closeAfter(reset.run)}
              >
                {reset.label}
              </Button>
            )}
          </>
        }
      >
        {whyNot && <span className="why-not hint">{whyNot}</span>}
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" submit disabled={!canSave || isBusy}>
          {saveLabel}
        </Button>
      </DialogFoot>
    </form>
  );
}

/** Ctrl+Enter ends the text that is being written, and saves the form with it. */
function saveByKey(event: KeyboardEvent<HTMLFormElement>): void {
  const form = event.currentTarget;
  const isSave = event.key === 'Enter' && (event.ctrlKey || event.metaKey);
  // A dialog that was opened from here is no part of the form, but its keys come by.
  if (!isSave || !isTypingTarget(event.nativeEvent) || !form.contains(event.target as Node)) return;
  event.preventDefault();
  // The field hands over its text first.
  setTimeout(() => form.querySelector<HTMLButtonElement>('[type="submit"]')?.click());
}

interface NameInputProps {
  id: string;
  label: string;
  hint?: string;
  value: string;
  onChange: (name: string) => void;
}

/** The name of something, as long as names can be. */
export function NameInput({ id, label, hint, value, onChange }: NameInputProps) {
  return (
    <Field id={id} label={label} hint={hint}>
      <input
        id={id}
        className="input"
        maxLength={200}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  );
}
