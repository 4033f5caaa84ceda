import type { WindowWhereabouts } from '@shared/shell/placeRequests';
import { create } from 'zustand';
import { showOnDesk } from './showOnDesk';
import { query, useWindow } from './useWindow';
import type { Whereabouts } from './whereabouts';

/** An entry of the rules that is read over the screen where it was asked for. */
export interface LookedUpRule {
  /** Where the Rules window has it. */
  tab: string;
  q: string;
  at: number;
  key?: string;
}

export const useLookedUp = create<{ rule: LookedUpRule | null }>(() => ({ rule: null }));
export const closeLookUp = (): void => useLookedUp.setState({ rule: null });

/**
 * Opens an entry of the rules: in its window where there is a desk, else over the screen, which stays
 * behind it as it was.
 */
export async function lookUp(
  kind: string,
  name: string,
  { tab, key }: { tab?: string; key?: string } = {},
): Promise<void> {
  const find = { q: name, at: Date.now(), key };
  if (showOnDesk(kind, { find, ...(tab && { rulesTab: tab }) })) return;
  const isShelf = kind === 'spells' || kind === 'items';
  useLookedUp.setState({ rule: { ...find, tab: tab ?? (isShelf ? kind : 'rules') } });
}

/** Shows something in a window of the desk, and goes there for it. */
export async function openOnDesk(kind: string, patch: Record<string, unknown>): Promise<void> {
  if (!showOnDesk(kind, patch)) await goToDesk({ kind, patch });
}

/** Goes to the desk for what it shows there. A window of its own stays: the main one goes. */
async function goToDesk(deskAsked: Whereabouts['deskAsked']): Promise<void> {
  const { windowScreen, goTo } = useWindow.getState();
  if (windowScreen) {
    await query('window:show', { screen: 'desk', deskAsked } as WindowWhereabouts);
    return;
  }
  useWindow.setState({ deskAsked });
  await goTo('desk');
}
