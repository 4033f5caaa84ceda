import { flushSync } from 'react-dom';
import { isEditedText } from '../focus';

export type TextControl = HTMLInputElement | HTMLTextAreaElement;

export const isTextControl = (element: Element | null): element is TextControl =>
  isEditedText(element) && !(element as HTMLElement).isContentEditable;

/** Whether Enter ends the text: it begins no new line there. */
export const isOneLine = (field: Element): boolean =>
  field instanceof HTMLInputElement || field.ariaMultiLine === 'false';

/** Whoever types on after a figure means another one, or a key of the screen. */
const isFigure = ({ value }: TextControl): boolean => /^\P{L}+$/u.test(value);

const TITLE = '.title-field, .page-title';

/**
 * Leaves a field as Enter does. The focus goes on to the longer text that follows, for who types on:
 * in a row of short texts (`data-tab-leads-on`), and from the title of a page. Else the next Tab goes
 * on after the field.
 */
export function leaveField(field: TextControl): void {
  const around = field.closest(field.matches(TITLE) ? 'main' : '[data-tab-leads-on]');
  const texts = isFigure(field) ? [] : [...(around?.querySelectorAll('textarea') ?? [])];
  const next = texts.find(
    (text) =>
      field.compareDocumentPosition(text) & Node.DOCUMENT_POSITION_FOLLOWING &&
      text.checkVisibility(),
  );
  // What is stored may differ by a blank at its end: it has to stand there before the step below.
  flushSync(() => field.blur());
  if (next?.isConnected) {
    goOnInText(next);
    return;
  }
  // Browsers lose the place of a textarea whose text has changed since it got the focus.
  field.focus({ preventScroll: true });
  field.blur();
}

/** Puts the caret behind a longer text, for a further word. */
export function goOnInText(text: HTMLTextAreaElement): void {
  goOnBehind(text);
  untilTyped(text, () => {
    if (text.selectionStart === text.value.length) goOnBehind(text, true);
  });
}

/** Until something is typed in this text, Ctrl+Z takes back what was done before, and no letters. */
export function untilTyped(text: HTMLElement, onFirstLetter = () => {}): void {
  text.dataset.untyped = '';
  const start = new AbortController();
  const { signal } = start;
  const begin = () => {
    delete text.dataset.untyped;
    start.abort();
  };
  text.addEventListener(
    'keydown',
    (event) => {
      if (!isLetter(event)) return;
      begin();
      onFirstLetter();
    },
    { signal },
  );
  text.addEventListener('input', begin, { signal });
  text.addEventListener('pointerdown', begin, { signal });
  text.addEventListener('blur', begin, { signal });
}

/** Whether the key writes a letter, and is no command. */
export const isLetter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
  key.length === 1 && key !== ' ' && !ctrlKey && !metaKey && !altKey;

/** Puts the caret behind a text, for a further word if one is typed already. */
export function goOnBehind(field: TextControl, isWordTyped = false): void {
  field.focus();
  field.setSelectionRange(field.value.length, field.value.length);
  if (isWordTyped && /\S$/.test(field.value)) document.execCommand('insertText', false, ' ');
}

/** The line that Enter ended last, until the game master turns to something else. */
let ended: TextControl | null = null;
const forget = () => {
  ended = null;
};

/**
 * Who types on after Enter, where it leads to no other text, goes on in the same line: no word is
 * lost, and all of them stand where one looks. Keys that the screen has a use for are its own.
 */
export function startTypingOn(): void {
  addEventListener('focusin', forget);
  addEventListener('pointerdown', forget, true);
  addEventListener('keydown', (event) => {
    const { key, target, defaultPrevented, isComposing } = event;
    if (document.activeElement !== document.body || isComposing) return;
    if (key === 'Enter' && isTextControl(target as Element)) ended = target as TextControl;
    else if (isLetter(event) && !defaultPrevented) goOnInEnded();
  });
}

/** Puts the caret behind the line that was ended last; the letter itself lands there, too. */
export function goOnInEnded(): void {
  const field = ended;
  if (!field?.isConnected || document.activeElement !== document.body || isFigure(field)) return;
  goOnBehind(field, true);
}
