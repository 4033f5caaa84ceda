import type { SpriteIcon } from '@renderer/kit';
import { upperFirst } from '@shared/basics/upperFirst';
import mysteries from '@shared/combat/quickMysteries.json';
import puzzles from '@shared/combat/quickPuzzles.json';
import type { QuickEntry } from '@shared/combat/rollTables/builtInTables';
import { findTable } from '@shared/combat/rollTables/findTable';
import { rollTableText } from '@shared/combat/rollTables/roll';

interface QuickKindLook {
  id: QuickKind;
  label: string;
  short: string;
  emblem: SpriteIcon;
}

/** What the table can meet without any preparation. The last one is also the id of its roll table. */
export type QuickKind = 'fight' | 'puzzle' | 'mystery' | 'enc-nonfight';

export const QUICK_KINDS: readonly QuickKindLook[] = [
  { id: 'fight', label: 'A fight', short: 'Fight', emblem: 'emblem-encounter' },
  { id: 'puzzle', label: 'A puzzle', short: 'Puzzle', emblem: 'emblem-lock' },
  { id: 'mystery', label: 'Something strange', short: 'Strange', emblem: 'emblem-steps' },
  {
    id: 'enc-nonfight',
    label: 'Someone or something on the way',
    short: 'On the way',
    emblem: 'emblem-sign',
  },
];

/** What is told instead of fought, as the game master words it. */
export interface Told {
  kind: Exclude<QuickKind, 'fight'>;
  /** Where it comes from; a line on the way has none. */
  entry: QuickEntry | null;
  text: string;
  answer: string;
  /** The game master has changed its words. */
  isEdited?: boolean;
}

/** Never the one that is on show. */
export function rollTold(kind: Told['kind'], shown: QuickEntry | null): Told {
  if (kind === 'enc-nonfight') {
    const table = findTable(kind);
    const text = table ? upperFirst(rollTableText(table)) : '';
    return { kind, entry: null, text, answer: '' };
  }
  const list: readonly QuickEntry[] = kind === 'puzzle' ? puzzles : mysteries;
  const at = Math.floor(Math.random() * list.length);
  const entry = list[at] === shown ? list[(at + 1) % list.length]! : list[at]!;
  return { kind, entry, text: entry.readAloud, answer: entry.answer };
}
