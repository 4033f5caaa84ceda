import { watchBlankRow } from '@renderer/store/blankWatch';
import { campaignStore } from '@renderer/store/stores';
import { useBoard } from '@renderer/store/useBoard';
import type { PrepKind } from '@shared/store/sessionKinds';
import { useEffect } from 'react';

/** The line that is being worked on: it shows all its fields. */
const useOpen = campaignStore<{ id: string | null }>(() => ({ id: null }));

export const useIsOpen = (lineId: string): boolean => useOpen((s) => s.id === lineId);

/** Opens a line with its first field ready to be typed in; answers that field. */
export async function openLine(id: string): Promise<HTMLElement | null> {
  useOpen.setState({ id });
  const field = await fieldOf(id);
  field?.focus();
  return field;
}

/** A line that was just added is drawn when its sheet has been asked for again. */
const fieldOf = (id: string): Promise<HTMLElement | null> =>
  whenDrawn(`.prep-line[data-row="${id}"] :is(textarea, input:not([type="checkbox"]))`);

const MOST_FRAMES = 300;

/** What a selector finds, as soon as it is there. */
export async function whenDrawn(selector: string): Promise<HTMLElement | null> {
  for (let frames = 0; frames < MOST_FRAMES; frames++) {
    const found = document.querySelector<HTMLElement>(selector);
    if (found) return found;
    await new Promise(requestAnimationFrame);
  }
  return null;
}

export const addLine = (prepId: string, kind: PrepKind): Promise<void> =>
  startLine(() => useBoard.getState().act('prepItem:add', { prepId, kind }));

/** What is typed while a new line is on its way; null while none is. */
let typedAhead: string | null = null;

/** Adds a line and opens it. One that is left empty goes by itself. */
export async function startLine(add: () => Promise<string | undefined>): Promise<void> {
  if (typedAhead !== null) return; // a double click
  typedAhead = '';
  document.addEventListener('keydown', keepLetter, true);
  const id = await add();
  const field = id && (await openLine(id));
  const letters = stopKeeping();
  if (!id) return;
  watchBlankRow(id);
  // What it is called until then goes with the first letter.
  if (field instanceof HTMLTextAreaElement || field instanceof HTMLInputElement) field.select();
  if (field && letters) document.execCommand('insertText', false, letters);
}

function keepLetter(event: KeyboardEvent): void {
  if (event.key.length !== 1 || event.ctrlKey || event.metaKey) return;
  typedAhead += event.key;
  event.preventDefault();
  event.stopPropagation();
}

function stopKeeping(): string {
  document.removeEventListener('keydown', keepLetter, true);
  const letters = typedAhead ?? '';
  typedAhead = null;
  return letters;
}

/** A line opens while something in it has the focus, and closes when the DM is elsewhere. */
export function useOpeningLines(): void {
  useEffect(() => {
    let isPressing = false;
    const look = (target: EventTarget | null) => {
      const element = target as Element | null;
      // Its menus and dialogs belong to it, and nothing moves away from under a menu that opens.
      if (!element?.isConnected || document.querySelector('.layer, .cv-dialog')) return;
      useOpen.setState({ id: element.closest<HTMLElement>('.prep-line')?.dataset.row ?? null });
    };
    const onPress = () => {
      isPressing = true;
    };
    // While a button is pressed nothing moves: else the press would end on something else.
    const onRelease = ({ target }: Event) =>
      setTimeout(() => {
        isPressing = false;
        // The browser's own list is open over a select: it would stay behind.
        if (!(target instanceof HTMLSelectElement)) look(target);
      });
    const onFocus = ({ target }: Event) => {
      if (!isPressing) look(target);
    };
    const onKey = (event: KeyboardEvent) => {
      const field = event.target as HTMLElement;
      if (event.key !== 'Escape' || event.defaultPrevented || !field.closest('.prep-line')) return;
      field.blur();
      useOpen.setState({ id: null });
    };
    document.addEventListener('keydown', onKey);
    document.addEventListener('pointerdown', onPress, true);
    document.addEventListener('pointerup', onRelease, true);
    document.addEventListener('pointercancel', onRelease, true);
    document.addEventListener('focusin', onFocus);
    return () => {
      document.removeEventListener('keydown', onKey);
      document.removeEventListener('pointerdown', onPress, true);
      document.removeEventListener('pointerup', onRelease, true);
      document.removeEventListener('pointercancel', onRelease, true);
      document.removeEventListener('focusin', onFocus);
    };
  }, []);
}
