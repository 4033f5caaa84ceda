import mysteries from '../quickMysteries.json';
import puzzles from '../quickPuzzles.json';
import adventure from './adventure.json';
import dungeons from './dungeons.json';
import encounters from './encounters.json';
import oddsAndEnds from './oddsAndEnds.json';
import people from './people.json';
import places from './places.json';
import riddles from './riddles.json';
import type { RollTable } from './rollTable';
import travel from './travel.json';
import treasure from './treasure.json';

/** A puzzle or a strange thing, as the quick encounters show it part by part. */
export interface QuickEntry {
  title: string;
  readAloud: string;
  /** For the game master only. */
  answer: string;
  checks: { skill: string; tiers: { dc: string; text: string }[] }[];
}

const puzzleTables: RollTable[] = [
  {
    id: 'puzzle',
    name: 'Quick puzzles',
    group: 'Random encounters',
    card: 'SCENE',
    hint: 'Words to read out, the answer, and checks by DC',
    entries: puzzles.map((entry) => asParagraph(entry)),
  },
  {
    id: 'mystery',
    name: 'Something strange',
    group: 'Random encounters',
    card: 'SCENE',
    hint: 'People, places and things that are not right: words to read out, one idea of what is behind it, checks by DC',
    entries: mysteries.map((entry) => asParagraph(entry, 'One idea: ')),
  },
];

let tables: ReadonlyMap<string, RollTable> | undefined;

/** The program's own tables by id, in the order in which their groups list them. */
export function builtInTables(): ReadonlyMap<string, RollTable> {
  tables ??= new Map(
    (
      [
        people,
        places,
        adventure,
        treasure,
        travel,
        encounters,
        dungeons,
        riddles,
        oddsAndEnds,
      ] as unknown as (RollTable | RollTable[])[]
    )
      .flat()
      .concat(puzzleTables)
      .map((table) => [table.id, table]),
  );
  return tables;
}

/** One paragraph, which the result view takes apart again. */
function asParagraph({ title, readAloud, answer, checks }: QuickEntry, before = ''): string {
  const texts = checks.flatMap(({ skill, tiers }) =>
    tiers.map(({ dc, text }, at) => `${at === 0 ? `${skill} ` : ''}DC ${dc}: ${text}`),
  );
  return `${title}. ${readAloud} For the DM: ${before}${answer} Checks: ${texts.join(' ')}`;
}
