import {
  type ChangeEvent,
  type InputEvent,
  type KeyboardEvent,
  type ReactNode,
  useState,
} from 'react';
import { waitsInDialog } from '../layers/waiting';
import { offerBack } from '../text/offerBack';
import { insertText } from '../text/textareaKeys';
import { about } from './Field';
import { leaveField, type TextControl } from './typeOn';
import { filled, useDraft } from './useDraft';

interface TextFieldOptions {
  id: string;
  value: string;
  onCommit: (text: string) => unknown;
  hint?: ReactNode;
  required?: boolean;
  multiline: boolean;
  maxLength?: number;
}

/** How every text field is typed in, stored, put back and stopped at its bound. */
export function useTextField({
  id,
  value,
  onCommit,
  hint,
  required,
  multiline,
  maxLength = Number.POSITIVE_INFINITY,
}: TextFieldOptions) {
  const accept = (text: string) => {
    // A single line can wrap in a textarea, where line breaks can be pasted.
    const kept = multiline ? text : text.replaceAll(/\s*\n\s*/g, ' ');
    return required ? filled(kept) : kept;
  };
  const draft = useDraft({ value, onCommit, accept });
  const [isStopped, setStopped] = useState(false);
  const problem = isStopped ? `No more than ${maxLength} characters fit here.` : undefined;

  const onBeforeInput = ({ currentTarget, data }: InputEvent<TextControl>) => {
    const { selectionStart, selectionEnd } = currentTarget;
    const room = maxLength - currentTarget.value.length + (selectionEnd! - selectionStart!);
    if ((data ?? '').length > room) setStopped(true);
  };

  const onKeyDown = (event: KeyboardEvent<TextControl>) => {
    if (event.key === 'Enter' && (!multiline || event.ctrlKey || event.metaKey)) {
      event.preventDefault();
      leaveField(event.currentTarget);
    } else if (event.key === 'Escape' && draft.isChanged && !waitsInDialog(event.currentTarget)) {
      event.preventDefault();
      // Put back as if it were typed, so that Ctrl+Z brings back what was written.
      const field = event.currentTarget;
      const written = accept(field.value.trim());
      insertText(field, 0, field.value.length, value, value.length);
      draft.revert();
      if (written && field instanceof HTMLTextAreaElement) offerBack(written, onCommit);
    }
  };

  return {
    text: draft.text,
    problem,
    /** For the input or textarea. */
    control: {
      ...about({ id, hint, problem }),
      'data-nothing-lost': true,
      'data-says-full': true,
      value: draft.text,
      required,
      maxLength: Number.isFinite(maxLength) ? maxLength : undefined,
      onBeforeInput,
      onChange: ({ target }: ChangeEvent<TextControl>) => {
        if (target.value.length < maxLength) setStopped(false);
        draft.type(target.value);
      },
      onKeyDown,
      onBlur: () => {
        setStopped(false);
        draft.commit();
      },
    },
  };
}
