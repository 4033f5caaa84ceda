import { readStored, removePref, writeStored } from './preferences/storage';

/*
 * What is being typed is also kept on this computer, in pauses, as notes keep theirs. It is needed only
 * after a power cut or a crash: every other way out of a field stores the text.
 */

const KEY = 'cv-typed';
const PAUSE_MS = 3000;
/** Shorter ones are typed again sooner than they are read. */
const LEAST_LETTERS = 20;

/** Held as long as this window is there. */
const lockOf = (windowId: string) => `${KEY}:${windowId}`;
const windowId = String(Math.random());
let isHeld = false;

/** Of this window, by field. */
const texts = new Map<object, string>();
let pause = 0;

/** Keeps the text of a field that is typed in, or none any more. */
export function keepTyped(field: object, text: string | null): void {
  if (text !== null && text.length >= LEAST_LETTERS) texts.set(field, text);
  else if (!texts.delete(field)) return;
  clearTimeout(pause);
  pause = window.setTimeout(write, texts.size > 0 ? PAUSE_MS : 0);
}

function write(): void {
  if (!isHeld) void navigator.locks?.request(lockOf(windowId), () => new Promise(() => {}));
  isHeld = true;
  change((all) => ({ ...all, [windowId]: [...texts.values()] }));
}

type Kept = Record<string, string[]>;

function change(changed: (all: Kept) => Kept): void {
  const filled = Object.entries(changed(readStored<Kept>(KEY, {}))).filter(
    ([, texts]) => texts.length > 0,
  );
  if (filled.length > 0) writeStored(KEY, Object.fromEntries(filled));
  else removePref(KEY);
}

/** What was being typed in windows that went without a word. Each text is answered once. */
export async function takeLostTexts(): Promise<string[]> {
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  const isOpen = (id: string) => held.some(({ name }) => name === lockOf(id));
  const lost: string[] = [];
  change((all) => {
    for (const [id, texts] of Object.entries(all)) if (!isOpen(id)) lost.push(...texts);
    return Object.fromEntries(Object.entries(all).filter(([id]) => isOpen(id)));
  });
  return lost;
}

// A window that goes as it should has just stored its texts.
if (typeof window !== 'undefined') {
  addEventListener('pagehide', () => {
    texts.clear();
    clearTimeout(pause);
    if (isHeld) write();
  });
}
