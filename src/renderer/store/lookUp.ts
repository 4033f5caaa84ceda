import type { WindowWhereabouts } from '@shared/shell/placeRequests';
import { showOnDesk } from './showOnDesk';
import { useBoard } from './useBoard';
import type { Whereabouts } from './whereabouts';

/** Opens an entry of the rules in its window on the desk, and goes to the desk for it. */
export async function lookUp(
  kind: string,
  name: string,
  { tab, key }: { tab?: string; key?: string } = {},
): Promise<void> {
  const find = { q: name, at: Date.now(), key };
  if (showOnDesk(kind, { find, ...(tab && { rulesTab: tab }) })) return;
  await goToDesk({ deskFind: { kind, tab, ...find } });
}

/** Goes to the desk for what it shows there. A window of its own stays: the main one goes. */
export async function goToDesk(asked: Partial<Pick<Whereabouts, 'deskFind' | 'deskAsked'>>) {
  const { windowScreen, query, goTo } = useBoard.getState();
  if (windowScreen) {
    await query('window:show', { screen: 'desk', ...asked } as WindowWhereabouts);
    return;
  }
  useBoard.setState(asked);
  await goTo('desk');
}
