import { storeFormBeforeLeaving, waitForStored } from '@renderer/store/unsavedTexts';
import { type FormEvent, type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { Button, DialogFoot, Field, isTypingTarget, useOnce } from '..';
import { isOneLine, isTextControl } from '../fields/typeOn';

interface SettingsFormProps {
  /** After a failure, which answers `undefined`, the dialog stays open with what was typed. */
  onSave: () => Promise<unknown>;
  onRemove?: () => Promise<unknown>;
  /** Another way to end the dialog, such as back to what is usual. */
  reset?: { label: string; disabled: boolean; run: () => Promise<unknown> };
  /** Further ways on, beside it. */
  left?: ReactNode;
  onClose: () => void;
  canSave: boolean;
  /** Why it can't be saved, beside the button. */
  whyNot?: string;
  saveLabel?: string;
  cancelLabel?: string;
  /** What was typed counts for nothing until the button is pressed, also when the window is closed. */
  needsButton?: boolean;
  children: ReactNode;
}

/**
 * The fields of a settings dialog, stored together by one button. What was typed there is also stored
 * when the whole window is closed; undo takes it back.
 */
export function SettingsForm({
  onSave,
  onRemove,
  reset,
  left,
  onClose,
  canSave,
  whyNot,
  saveLabel = 'Save',
  cancelLabel = 'Cancel',
  needsButton = false,
  children,
}: SettingsFormProps) {
  const isShown = useRef(false);
  const [closeAfter, isBusy] = useOnce(async (change: () => Promise<unknown>) => {
    const answer = change();
    waitForStored(answer);
    // It may have been closed meanwhile, and opened again for something else.
    if ((await answer) !== undefined && isShown.current) onClose();
  });
  const isTyped = useRef(false);
  const leave = useRef(() => {});
  leave.current = () => {
    if (!isTyped.current || !canSave || needsButton) return;
    isTyped.current = false; // some browsers leave twice
    void closeAfter(onSave);
  };
  useEffect(() => {
    isShown.current = true;
    const forget = storeFormBeforeLeaving(() => leave.current());
    return () => {
      isShown.current = false;
      forget();
    };
  }, []);
  const save = (event: FormEvent) => {
    event.preventDefault();
    void closeAfter(onSave);
  };
  return (
    <form
      className="settings-form"
      onSubmit={save}
      onKeyDown={(event) => {
        saveByKey(event);
        if (!canSave) leadOn(event);
      }}
      onInput={() => {
        isTyped.current = true;
      }}
    >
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
            {left}
          </>
        }
      >
        {whyNot && <span className="why-not hint">{whyNot}</span>}
        <Button onClick={onClose}>{cancelLabel}</Button>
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

/** While the form can't be saved yet, Enter leads on to the next text that is missing. */
function leadOn(event: KeyboardEvent<HTMLFormElement>): void {
  const field = event.target as HTMLElement;
  if (event.key !== 'Enter' || !isTextControl(field) || !isOneLine(field) || !field.value) return;
  const texts = [...event.currentTarget.querySelectorAll('input, textarea')].filter(isTextControl);
  const at = texts.indexOf(field);
  const missing = texts.find(({ value }, other) => other > at && value === '');
  // A dialog that was opened from here is no part of the form.
  if (at < 0 || !missing) return;
  event.preventDefault();
  missing.focus();
}

interface NameInputProps {
  id: string;
  label: string;
  hint?: string;
  placeholder?: string;
  value: string;
  onChange: (name: string) => void;
}

/** The name of something, as long as names can be. */
export function NameInput({ id, label, hint, placeholder, value, onChange }: NameInputProps) {
  return (
    <Field id={id} label={label} hint={hint}>
      <input
        id={id}
        className="input"
        maxLength={200}
        placeholder={placeholder}
        value={value}
        onFocus={(event) => event.currentTarget.select()}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  );
}
