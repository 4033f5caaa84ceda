import type { RecentRoll } from '@renderer/combat/rollTables/recentRolls';
import { notesPlace } from '@renderer/notes/notesPlace';
import { isBuilt, SCREEN_KEYS, type ScreenKey, screens } from '@renderer/store/screens';
import { groupBy } from '@shared/basics/groupBy';
import { shortened } from '@shared/basics/shortened';
import type { FindEntry } from '@shared/store/findEntry';
import { NotebookText } from 'lucide-react';
import { HELP_TOPICS } from '../help/topics';
import { clockStep } from './clockStep';
import type { ActionItem, HelpItem, PaletteItem, RolledItem, ScreenItem } from './paletteItem';
import { type IndexedItem, searchItems } from './searchItems';

export interface PaletteGroup {
  name: string;
  items: PaletteItem[];
}

/** The screens one can go to by name: those with a button on the rail. */
export const screenItems = (): ScreenItem[] =>
  SCREEN_KEYS.filter((key) => screens[key].rail && isBuilt(key)).map((id) => ({
    kind: 'screen',
    id,
    name: screens[id].title,
    detail: 'Go to',
  }));

export const helpItems = (): HelpItem[] =>
  HELP_TOPICS.map(({ id, title, lines, otherWords = '' }) => ({
    kind: 'help',
    id,
    name: title,
    detail: [...lines, otherWords].join(' ').replaceAll('**', ''),
  }));

export const rolledItems = (rolls: readonly RecentRoll[]): RolledItem[] =>
  rolls.map(({ name, text, at }) => ({
    kind: 'rolled',
    id: String(at),
    name: shortened(text, 80),
    detail: name,
    at,
  }));

/** Whether there is a screen yet that shows it. */
export function canOpen({ kind }: FindEntry): boolean {
  if (kind === 'note') return isBuilt('import');
  if (kind === 'session' || kind === 'line') return isBuilt('prep');
  if (kind === 'storyline' || kind === 'act') return isBuilt('timeline');
  if (kind === 'map') return isBuilt('map');
  if (kind === 'log') return isBuilt('review');
  if (kind === 'table') return isBuilt('generators');
  return kind !== 'card' || isBuilt('sheet');
}

/** Actions that fit a screen. One that isn't there yet is left out. */
const SUGGESTED: { [Key in ScreenKey]?: string[] } = {
  live: ['time-10m', 'rest-short'],
  board: ['new-NPC', 'new-note', 'new-storyline'],
  encounters: ['new-encounter', 'new-MONSTER'],
  import: ['new-note', 'import-notes'],
  map: ['new-map', 'new-LOCATION'],
};
const SUGGESTED_ELSEWHERE = ['new-NPC', 'time-1h', 'new-PC'];

/** What the palette offers before anything is typed. */
export function firstGroups(
  recent: FindEntry[],
  actions: readonly ActionItem[],
  screen: ScreenKey,
): PaletteGroup[] {
  const suggested = (SUGGESTED[screen] ?? SUGGESTED_ELSEWHERE).flatMap(
    (id) => actions.find((action) => action.id === id) ?? [],
  );
  return [
    { name: 'Recent', items: recent.filter(canOpen) },
    { name: 'Suggested here', items: suggested },
    { name: 'Go to', items: screenItems() },
  ].filter(({ items }) => items.length > 0);
}

export const IN_NOTES = 'In your notes';

/** Leads to the search through all that was written: notes, recaps and what was logged. */
const seekInNotes = (words: string): ActionItem => ({
  kind: 'action',
  id: 'seek-notes',
  name: `Search your notes for “${shortened(words, 60)}”`,
  detail: 'Also recaps and what was logged',
  icon: NotebookText,
  run: () => notesPlace.goTo({ tab: 'notes', seek: words }),
});

/** What fits a trimmed, lower-case query. The group of the best comes first. */
export function foundGroups(index: readonly IndexedItem[], query: string): PaletteGroup[] {
  const step = clockStep(query);
  const found = searchItems(index, query);
  const groups = groupBy(step ? [step, ...found] : found, groupOf);
  const all = [...groups].map(([name, items]) => ({ name, items }));
  if (step || /^[>@#]/.test(query) || !isBuilt('import')) return all;
  // Rules and help are many: below them it would be out of sight.
  const many = all.findIndex(({ name }) => name === GROUPS.rule || name === GROUPS.help);
  const place = many < 0 ? all.length : Math.max(1, many);
  return all.toSpliced(place, 0, { name: IN_NOTES, items: [seekInNotes(query)] });
}

const GROUPS = {
  screen: 'Go to',
  action: 'Actions',
  note: 'Notes',
  session: 'Sessions',
  log: 'Sessions',
  line: 'Sessions',
  storyline: 'Storylines',
  act: 'Storylines',
  event: 'Calendar',
  map: 'Maps',
  table: 'Roll tables',
  rolled: 'Recent rolls',
  secret: 'Secrets and clues',
  clue: 'Secrets and clues',
  help: 'Help',
  rule: 'Rules',
};

function groupOf(item: PaletteItem): string {
  if (item.kind !== 'card') return GROUPS[item.kind];
  return item.encounter ? 'Encounters' : 'Cards';
}
