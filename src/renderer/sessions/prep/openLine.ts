import { eachPress } from '@renderer/kit';
import { type Caret, typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { watchBlankRow } from '@renderer/store/blankWatch';
import { campaignStore } from '@renderer/store/stores';
import { act } from '@renderer/store/useWindow';
import type { PrepKind } from '@shared/store/sessionKinds';
import { useEffect } from 'react';

/** The line that is being worked on: it shows all its fields. */
const useOpen = campaignStore<{ id: string | null }>(() => ({ id: null }));

export const useIsOpen = (lineId: string): boolean => useOpen((s) => s.id === lineId);

const openLine = (id: string): void => useOpen.setState({ id });

/** The first text that a line needs. One that was just added is drawn when its sheet has been asked for again. */
const textOf = (id: string) =>
  document.querySelector<HTMLElement>(
    `.prep-line[data-row="${id}"] :is(textarea, input:not([type="checkbox"])):not(.is-optional *)`,
  );

/** Opens a line, which may still be on its way, to write in its first text. */
export const writeLine = (
  line: string | Promise<string | undefined>,
  caret: Caret = 'behind',
): Promise<void> =>
  typeIntoNew(async () => {
    const id = await line;
    if (!id) return undefined;
    openLine(id);
    return () => textOf(id);
  }, caret);

export const addLine = (prepId: string, kind: PrepKind): Promise<void> =>
  startLine(() => act('prepItem:add', { prepId, kind }));

/** Adds a line and opens it. One that is left empty goes by itself. */
export const startLine = eachPress(async (add: () => Promise<string | undefined>) => {
  const line = add();
  void writeLine(line, 'instead');
  const id = await line;
  if (id) watchBlankRow(id);
});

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
