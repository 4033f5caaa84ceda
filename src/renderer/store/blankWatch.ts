import { callChannel } from './callChannel';
import { query, say, useWindow, type WindowState } from './useWindow';

interface Watch {
  what: 'card' | 'note' | 'row';
  /** Whether the game master is still at it; `pressed` is what was just pressed, if anything. */
  isKept: (state: WindowState, pressed?: Element) => boolean;
}

/** Things that a New or Add button made, until the game master leaves them for the first time. */
const watches = new Map<string, Watch>();

/** What is typed when a thing is left has to reach the core before the question whether it is blank. */
const DISCARD_AFTER_MS = 500;

/*
 * A new thing that is left untouched goes by itself, and a toast offers it back. Watch it after it
 * has been selected or opened: the first look follows at once.
 */

export function watchBlankCard(id: string): void {
  watch(id, {
    what: 'card',
    isKept: ({ screen, sheetId, selection }) =>
      (screen === 'sheet' && sheetId === id) ||
      (selection?.kind === 'entity' && selection.id === id),
  });
}

export function watchBlankNote(id: string): void {
  watch(id, {
    what: 'note',
    isKept: ({ selection }) => selection?.kind === 'note' && selection.id === id,
  });
}

/** A row of a list, whose element carries the id as `data-row`. */
export function watchBlankRow(id: string): void {
  const { screen } = useWindow.getState();
  const around = `[data-row="${id}"], .layer`;
  watch(id, {
    what: 'row',
    isKept: (state, pressed) => state.screen === screen && (!pressed || !!pressed.closest(around)),
  });
}

/** The notice that offers back a text which was put aside. */
let offer: WindowState['message'] = null;

/** As long as the notice that was just shown stands, nothing goes that its text may belong to. */
export function keepBlanksWhileOffered(): void {
  offer = useWindow.getState().message;
}

function watch(id: string, watch: Watch): void {
  if (watches.size === 0) start();
  watches.set(id, watch);
  check();
}

let stop = () => {};

function start(): void {
  const onPress = ({ target }: PointerEvent) => check(target as Element);
  const unsubscribe = useWindow.subscribe(() => check());
  document.addEventListener('pointerdown', onPress, true);
  stop = () => {
    unsubscribe();
    document.removeEventListener('pointerdown', onPress, true);
  };
}

function check(pressed?: Element): void {
  const state = useWindow.getState();
  if (offer && state.message === offer) return;
  for (const [id, { what, isKept }] of watches) {
    if (isKept(state, pressed)) continue;
    watches.delete(id);
    setTimeout(() => void discard(id, what), DISCARD_AFTER_MS);
  }
  if (watches.size === 0) stop();
}

async function discard(id: string, what: Watch['what']): Promise<void> {
  const { refresh } = useWindow.getState();
  // Whatever keeps it from going, the thing is still there.
  const isGone = await callChannel('blank:discard', { id }).catch(() => false);
  if (!isGone) return;
  await refresh();
  say(`Empty ${what} removed`, false, { label: 'Undo', run: () => void restore(id) });
}

async function restore(id: string): Promise<void> {
  const { refresh } = useWindow.getState();
  const isBack = await query('blank:restore', { id });
  if (isBack === false) say('It can’t be brought back any more.', true);
  await refresh();
}
