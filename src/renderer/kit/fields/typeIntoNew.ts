import { askToCopy } from '../asks/askToCopy';
import { isEditedText, isTypingTarget, tabFrom } from '../focus';
import { whereFocusIs } from '../layers/openLayers';
import { whenDrawn } from '../whenDrawn';
import { goOnBehind, goOnInEnded, isOneLine, isTextControl } from './typeOn';

/** Where in a text that is there already: typing takes its place, or goes on there. */
export type Caret = 'instead' | 'before' | 'behind';

/** Where typing goes on: the id of a field, or what finds a text once it is drawn. */
export type TypingPlace = string | (() => HTMLElement | null);

/**
 * The one way to open something that is typed into: `make` makes or shows it, and answers where typing
 * goes on. Whoever types at once is quicker than that, with the focus still where it was before. So
 * the keys wait from the call on and go in there, and what follows Enter goes where Enter leads.
 *
 *   onClick: () => typeIntoNew(async () => {
 *     const id = await act('thing:create');
 *     return id && fieldId(id);
 *   })
 */
export async function typeIntoNew(
  make: () => Promise<TypingPlace | undefined>,
  caret: Caret = 'instead',
): Promise<void> {
  const mine = startWaiting();
  try {
    const place = await make();
    if (place === undefined) return;
    const find = typeof place === 'string' ? () => document.getElementById(place) : place;
    const field = await whenDrawn(find);
    if (field) await handOver(mine, field, caret);
    else if (mine.text.trim()) void askToCopy(mine.text);
  } finally {
    stopWaiting(mine);
  }
}

/**
 * The same for whatever may open a dialog or a screen: typing goes on in the text that comes up with
 * the focus in it, else in the field that `open` answers. Where there is none, the keys were for nothing,
 * and not for what had the focus before.
 */
export async function typeIntoOpened(open: () => Promise<unknown>): Promise<void> {
  const mine = startWaiting();
  // It may as well be long work that opens nothing.
  const late = setTimeout(() => stopWaiting(mine), MOST_MS);
  const texts = new Set(document.querySelectorAll(TEXTS));
  let onFocus = (_: FocusEvent) => {};
  const opened = new Promise<HTMLElement>((found) => {
    onFocus = ({ target }) => {
      const text = target as HTMLElement;
      if (isEditedText(text) && !texts.has(text)) found(text);
    };
  });
  addEventListener('focusin', onFocus);
  try {
    const given = open().then(async (answer) => {
      await settled();
      return answer instanceof HTMLElement ? answer : null;
    });
    const field = await Promise.race([opened, given]);
    if (field) await handOver(mine, field);
  } finally {
    clearTimeout(late);
    removeEventListener('focusin', onFocus);
    stopWaiting(mine);
  }
}

interface TypedAhead {
  /** With a line break for Enter, a tab for Tab, and a carriage return for Ctrl+Enter. */
  text: string;
  /** The dialogs that were open. One that comes up meanwhile asks something, and takes its own keys. */
  dialogs: Set<Element>;
  /** The other texts that were in sight. Only the game master goes to one, by F6 or a screen reader. */
  others: ReadonlySet<Element>;
  /** Something was pressed or got the focus meanwhile: the game master is at that by now. */
  isLeft: boolean;
}

const DIALOG = '[role="dialog"]';
const TEXTS = 'input, textarea, [contenteditable]';
const MOST_MS = 5_000;

/** What takes the keys until its field is there. */
let waiting: TypedAhead | null = null;

function startWaiting(): TypedAhead {
  const mine: TypedAhead = {
    // One command may lead to the next: what was typed for the first is meant for what comes of it.
    text: waiting?.text ?? '',
    dialogs: new Set(document.querySelectorAll(DIALOG)),
    others: otherTexts(),
    isLeft: false,
  };
  if (waiting) {
    waiting.text = '';
    stopWaiting(waiting);
  }
  waiting = mine;
  addEventListener('keydown', keepKey, true);
  addEventListener('mousedown', onPress, true);
  addEventListener('focusin', onFocus);
  return mine;
}

/** A menu that closes gives the focus back to where it came from, which is nobody's wish. */
function otherTexts(): ReadonlySet<Element> {
  const cameFrom = new Set<Element>(whereFocusIs());
  const texts = [...document.querySelectorAll(TEXTS)];
  return new Set(texts.filter((text) => !cameFrom.has(text) && text.checkVisibility()));
}

function stopWaiting(mine: TypedAhead): void {
  if (waiting !== mine) return;
  waiting = null;
  removeEventListener('keydown', keepKey, true);
  removeEventListener('mousedown', onPress, true);
  removeEventListener('focusin', onFocus);
}

function keepKey(event: KeyboardEvent): void {
  const { key, target, isTrusted, isComposing } = event;
  const isCommand =
    (event.ctrlKey || event.metaKey || event.altKey) && !event.getModifierState('AltGraph');
  const isStore = key === 'Enter' && (event.ctrlKey || event.metaKey);
  if (!waiting || !isTrusted || isComposing || (isCommand && !isStore)) return;
  const dialog = (target as Element).closest(DIALOG);
  if (dialog && !waiting.dialogs.has(dialog)) return;
  if (key.length === 1) waiting.text += key;
  else if (key === 'Backspace') waiting.text = waiting.text.slice(0, -1);
  else if (key !== 'Enter' && key !== 'Tab') return;
  // Whoever pressed the button by Enter may still hold it down.
  else if (!event.repeat) waiting.text += isStore ? '\r' : key === 'Enter' ? '\n' : '\t';
  event.preventDefault();
  event.stopImmediatePropagation();
}

function onPress({ detail }: MouseEvent): void {
  if (detail <= 1) leaveIt(); // else a double click
}

function onFocus({ target }: FocusEvent): void {
  if (waiting?.others.has(target as Element)) leaveIt();
}

function leaveIt(): void {
  if (!waiting) return;
  waiting.isLeft = true;
  stopWaiting(waiting);
}

/** Types into the field what was typed for it, and whatever is typed meanwhile. */
async function handOver(mine: TypedAhead, field: HTMLElement, caret?: Caret): Promise<void> {
  const atWork = mine.isLeft && isTypingTarget(document.activeElement) && document.activeElement;
  if (atWork && !mine.text) return;
  // From here on all keys are for it, one after the other, and they lead the focus on.
  const dialog = field.closest(DIALOG);
  if (dialog) mine.dialogs.add(dialog);
  mine.others = new Set();
  field.focus();
  if (isTextControl(field)) {
    if (caret === 'behind' || (!caret && !isOneLine(field))) goOnBehind(field, mine.text !== '');
    else if (caret === 'before') field.setSelectionRange(0, 0);
    else if (caret === 'instead') field.select();
  }
  while (mine.text) {
    const [words = ''] = mine.text.split(/[\n\t\r]/, 1);
    const key = mine.text[words.length];
    mine.text = mine.text.slice(words.length + 1);
    if (words) document.execCommand('insertText', false, words);
    if (!key) break;
    await settled();
    press(key === '\t' ? 'Tab' : 'Enter', document.activeElement as HTMLElement, key === '\r');
    await settled();
    if (mine.text) goOnInEnded();
  }
  if (atWork) (atWork as HTMLElement).focus();
}

/** Until what was just typed or pressed has been drawn. */
const settled = () => new Promise<null>((done) => setTimeout(done, 0, null));

/** With what a browser does of itself, which it doesn't for a key that nobody pressed. */
function press(key: 'Enter' | 'Tab', at: HTMLElement, ctrlKey: boolean): void {
  const event = new KeyboardEvent('keydown', { key, ctrlKey, bubbles: true, cancelable: true });
  if (!at.dispatchEvent(event) || !isEditedText(at) || ctrlKey) return;
  if (key === 'Tab') tabFrom(at);
  else if (!isTextControl(at)) document.execCommand('insertParagraph');
  else if (!isOneLine(at)) document.execCommand('insertText', false, '\n');
  else at.form?.querySelector<HTMLElement>('[type="submit"]')?.click();
}
