import { lineEdit } from './lineEdits';

/** Where Tab was pressed, while nothing else has been pressed since. */
let tabbedFrom: EventTarget | null = null;
const endTabbing = () => {
  tabbedFrom = null;
};

/**
 * Makes every multi-line field of the page edit like a small plain-text editor: Tab indents, Enter
 * continues a list, Ctrl+D doubles lines, Alt with an arrow key moves them. One key-down listener on
 * the page serves them all. Who only passes through a field by Tab is led on, and indents nothing; so
 * is everybody in what says `data-tab-leads-on`, such as a row of short texts.
 */
export function textareaKeys(event: KeyboardEvent): void {
  if (event.key === 'Shift') return;
  const isTab = event.key === 'Tab';
  const isPassing = isTab && tabbedFrom !== null && tabbedFrom !== event.target;
  tabbedFrom = isTab ? event.target : null;
  if (isTab) document.addEventListener('pointerdown', endTabbing, { once: true, capture: true });
  if (!isPassing) editLines(event);
}

function editLines(event: KeyboardEvent): void {
  const field = event.target;
  if (!(field instanceof HTMLTextAreaElement) || field.readOnly || field.disabled) return;
  if (event.defaultPrevented || event.isComposing || field.ariaMultiLine === 'false') return;

  if (event.key === 'Tab' && field.closest('[data-tab-leads-on]')) return;

  const edit = lineEdit(field.value, field.selectionStart, field.selectionEnd, event);
  if (!edit) return;
  event.preventDefault();
  if (edit === 'nothing') return;
  insertText(field, edit.from, edit.to, edit.text, edit.selectionStart, edit.selectionEnd);
}

/** Replaces a range as if it were typed, so that Ctrl+Z takes it back as one step. */
export function insertText(
  field: HTMLTextAreaElement | HTMLInputElement,
  from: number,
  to: number,
  text: string,
  selectionStart: number,
  selectionEnd = selectionStart,
): void {
  field.focus();
  field.setSelectionRange(from, to);
  // Deprecated, but the only way into the field's own undo history.
  const isDone = document.execCommand(text ? 'insertText' : 'delete', false, text);
  if (!isDone) {
    field.setRangeText(text, from, to);
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
  }
  field.setSelectionRange(selectionStart, selectionEnd);
}
