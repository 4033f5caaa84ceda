import { insertText, isTypingTarget } from '..';

type TextInput = HTMLInputElement | HTMLTextAreaElement;

const FRAMES = 30;

/** Puts the focus into a field that is about to be shown, with its text selected. */
export async function focusField(id: string): Promise<TextInput | null> {
  for (let frame = 0; frame < FRAMES; frame++) {
    const field = document.getElementById(id);
    if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) {
      field.focus();
      field.select();
      return field;
    }
    await new Promise(requestAnimationFrame);
  }
  return null;
}

/**
 * Makes something, and puts the focus into the field whose id `make` answers. Who types at once is
 * quicker than that: the first letters are held until the field is there.
 */
export async function typeIntoNew(make: () => Promise<string | undefined>): Promise<void> {
  let typed = '';
  const hold = (event: KeyboardEvent) => {
    const isLetter = event.key.length === 1 && !event.ctrlKey && !event.metaKey && !event.altKey;
    if (!isLetter || isTypingTarget(event)) return;
    event.preventDefault();
    event.stopPropagation();
    typed += event.key;
  };
  document.addEventListener('keydown', hold, true);
  try {
    const id = await make();
    const field = id === undefined ? null : await focusField(id);
    if (field && typed) insertText(field, 0, field.value.length, typed, typed.length);
  } finally {
    document.removeEventListener('keydown', hold, true);
  }
}
