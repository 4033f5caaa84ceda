import type { WindowWhereabouts } from '@shared/shell/placeRequests';
import { readStored, removePref, writeStored } from './preferences/storage';
import { useWindow } from './useWindow';
import { START, whatMoved, whereaboutsOf } from './whereabouts';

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

interface Typed {
  /** Of its field. */
  id: string;
  text: string;
  /** What is stored there. */
  stored: string;
}

/** What was being typed in a window that went without a word, and where. */
export interface LostText extends Omit<Typed, 'id'> {
  label: string;
  field: { name: string; at: number };
  campaign: string;
  whereabouts: WindowWhereabouts;
}

/** Of this window, by field. */
const texts = new Map<object, Typed>();
let pause = 0;

/** Keeps the text of a field that is typed in, or none any more. */
export function keepTyped(field: object, typed: Typed | null): void {
  if (typed && typed.text.length >= LEAST_LETTERS) texts.set(field, typed);
  else if (!texts.delete(field)) return;
  clearTimeout(pause);
  pause = window.setTimeout(write, texts.size > 0 ? PAUSE_MS : 0);
}

function write(): void {
  if (!isHeld) void navigator.locks?.request(lockOf(windowId), () => new Promise(() => {}));
  isHeld = true;
  change((all) => ({ ...all, [windowId]: [...texts.values()].flatMap(withPlace) }));
}

function withPlace({ id, text, stored }: Typed): LostText[] {
  const state = useWindow.getState();
  const field = document.getElementById(id) as HTMLInputElement | null;
  if (!field || !state.info) return [];
  const name = nameOf(id);
  return [
    {
      text,
      stored,
      label: field.labels?.[0]?.textContent ?? '',
      field: { name, at: fieldsNamed(name).indexOf(field) },
      campaign: state.info.globalBoardId,
      whereabouts: { ...whatMoved(START, whereaboutsOf(state)), screen: state.screen },
    },
  ];
}

/** The id of a field without what React puts before it, which is another at each start. */
const nameOf = (id: string): string => id.replaceAll(/_r_\w+_/g, '');

const fieldsNamed = (name: string): TextControl[] =>
  [...document.querySelectorAll<TextControl>('input[id], textarea[id]')].filter(
    (field) => nameOf(field.id) === name && field.checkVisibility(),
  );

export type TextControl = HTMLInputElement | HTMLTextAreaElement;

/** The field of a lost text, on a screen that shows it again; null while it isn't there. */
export function fieldOf({ field: { name, at }, stored }: LostText): TextControl | null {
  const fields = fieldsNamed(name);
  const isSame = (field?: TextControl) => field?.value === stored;
  // Others may have come before it in a list.
  return (isSame(fields[at]) ? fields[at] : stored && fields.find(isSame)) || fields[at] || null;
}

type Kept = Record<string, LostText[]>;

function change(changed: (all: Kept) => Kept): void {
  const filled = Object.entries(changed(readStored<Kept>(KEY, {}))).filter(
    ([, texts]) => texts.length > 0,
  );
  if (filled.length > 0) writeStored(KEY, Object.fromEntries(filled));
  else removePref(KEY);
}

/** What was being typed in a campaign, in windows that went without a word. */
export async function lostTexts(campaign: string): Promise<LostText[]> {
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  const isOpen = (id: string) => held.some(({ name }) => name === lockOf(id));
  return Object.entries(readStored<Kept>(KEY, {})).flatMap(([id, texts]) =>
    isOpen(id) ? [] : texts.filter((text) => text.campaign === campaign),
  );
}

/** Once the game master has decided about it. */
export function forgetLost(lost: LostText): void {
  const isOther = (text: LostText) => JSON.stringify(text) !== JSON.stringify(lost);
  change((all) =>
    Object.fromEntries(Object.entries(all).map(([id, texts]) => [id, texts.filter(isOther)])),
  );
}

// A window that goes as it should has just stored its texts.
if (typeof window !== 'undefined') {
  addEventListener('pagehide', () => {
    texts.clear();
    clearTimeout(pause);
    if (isHeld) write();
  });
}
