import { openEvent } from '@renderer/calendar/events/openEvent';
import { openBeat } from '@renderer/calendar/screen/go';
import { tablesPlace } from '@renderer/combat/tablesPlace';
import { notesPlace } from '@renderer/notes/notesPlace';
import { showOnDesk } from '@renderer/places/sheet/showOnDesk';
import { goToLiveTable } from '@renderer/sessions/live/newLine';
import { lookUp } from '@renderer/store/lookUp';
import { prepPlace } from '@renderer/store/prepPlace';
import { isBuilt } from '@renderer/store/screens';
import { say, useWindow } from '@renderer/store/useWindow';
import { shortened } from '@shared/basics/shortened';
import type { FindEntry } from '@shared/store/findEntry';
import { openHelp } from '../help/openHelp';
import type { PaletteItem } from './paletteItem';
import { isSame, rememberRecent } from './recentItems';

/** Where to show a card instead of opening it. */
export type Where = 'board' | 'map';

/** Goes to what was chosen in Find, or does it. */
export async function openFound(item: PaletteItem, where?: Where): Promise<void> {
  const { goTo } = useWindow.getState();
  if (item.kind === 'screen') return item.id === 'live' ? goToLiveTable() : goTo(item.id);
  if (item.kind === 'help') return openHelp(item.id);
  if (item.kind === 'rolled') return tablesPlace.goTo({ roll: item.at });
  if (item.kind === 'rule') {
    const { window, name, tab, entryKey } = item;
    return lookUp(window, name, { key: entryKey, ...(window === 'rules' && { tab }) });
  }
  if (item.kind !== 'action') {
    rememberRecent(item);
    return openEntry(item, where);
  }
  try {
    await item.run();
  } catch (error) {
    say((error as Error).message, true);
  }
}

async function openEntry(chosen: FindEntry, where?: Where): Promise<void> {
  const { query, showOnBoard, showOnMap, openEncounter, openLink, openReview } =
    useWindow.getState();
  const index = await query('find:index');
  if (!index) return;
  const entry = index.find((one) => isSame(one, chosen));
  if (!entry) return openGone(chosen);
  const { id } = entry;
  if (entry.kind === 'note') {
    await notesPlace.goTo({ tab: 'notes', openId: id, openHeading: null });
  } else if (entry.kind === 'secret' || entry.kind === 'clue') {
    openLink({ secretId: id });
  } else if (entry.kind === 'table') {
    await tablesPlace.goTo({ table: id, at: Date.now() });
  } else if (entry.kind === 'session') {
    await prepPlace.goTo({ number: Number(id) });
  } else if (entry.kind === 'log') {
    await openReview(id);
  } else if (entry.kind === 'line') {
    await prepPlace.goTo({ number: entry.prep });
  } else if (entry.kind === 'storyline' || entry.kind === 'act') {
    openBeat(entry);
  } else if (entry.kind === 'event') {
    const event = useWindow.getState().calendar?.events.find((one) => one.id === id);
    if (event) openEvent({ event });
  } else if (entry.kind === 'map') {
    showOnDesk(id);
    await useWindow.getState().goTo('map');
  } else if (where === 'board') {
    await showOnBoard(id);
  } else if (where === 'map') {
    await showOnMap(id);
  } else if (entry.kind === 'card' && entry.encounter && isBuilt('encounters')) {
    await openEncounter(id);
  } else {
    await useWindow.getState().openSheet(id);
  }
}

/**
 * What was chosen before is remembered for all campaigns together, and may be in History since. A card
 * there still has its sheet, which says so.
 */
async function openGone({ kind, id, name }: FindEntry): Promise<void> {
  const { openSheet } = useWindow.getState();
  if (kind === 'card') await openSheet(id);
  else say(`“${shortened(name, 80)}” is in History, or in another campaign`, true);
}
