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
    // What a click changes is there before any key: then no letter gets lost.
    await (frame === 0 ? undefined : new Promise(requestAnimationFrame));
  }
  return null;
}

/**
 * Makes something, and puts the focus into the field whose id `make` answers. Who types at once is
 * quicker than that: the first letters are held until the field is there, and so is Enter with what
 * follows it.
 */
export async function typeIntoNew(make: () => Promise<string | undefined>): Promise<void> {
  let typed = '';
  // While a held Enter leads on, the field isn't meant any more.
  let isLeadingOn = false;
  const hold = (event: KeyboardEvent) => {
    const isLetter = event.key.length === 1 && !event.ctrlKey && !event.metaKey && !event.altKey;
    if (!event.isTrusted || (!isLetter && event.key !== 'Enter')) return;
    if (isTypingTarget(event) && !isLeadingOn) return;
    event.preventDefault();
    event.stopPropagation();
    // Whoever pressed the button by Enter may still hold it down.
    if (!event.repeat || isLetter) typed += isLetter ? event.key : '\n';
  };
  document.addEventListener('keydown', hold, true);
  try {
    const id = await make();
    const field = id === undefined ? null : await focusField(id);
    if (!field || !typed) return;
    const [name = '', ...next] = typed.split('\n');
    if (name) insertText(field, 0, field.value.length, name, name.length);
    if (next.length === 0) return;
    typed = next.join('');
    isLeadingOn = true;
    await new Promise(requestAnimationFrame);
    field.dispatchEvent(
      new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }),
    );
    await new Promise(requestAnimationFrame);
    const led = document.activeElement;
    const isText = led instanceof HTMLInputElement || led instanceof HTMLTextAreaElement;
    const text = typed.replaceAll('\n', '');
    if (text && isText && led !== field)
      insertText(led, led.value.length, led.value.length, text, text.length);
  } finally {
    document.removeEventListener('keydown', hold, true);
  }
}
