import { BOOK_SUPPLEMENT_2, BOOK_SUPPLEMENT_7 } from '../bookTitles';
import type { DmTip } from '../dmTip';
import { srdSourceOf } from '../srdSource';
import community from './spellCommunity.json';
import rulings from './spellRulings.json';
import sourced from './spells.json';
import high from './spellsHigh.json';
import low from './spellsLow.json';
import { type WrittenTip, withSource } from './writtenTip';

/** One piece of advice each, by the spell's name as the rules write it. */
export type SpellTable = ReadonlyMap<string, DmTip>;

const SPELL_SRD_SOURCE = srdSourceOf('Spell Descriptions');

/** Two spells that the free rules lack, ruled on by the wording of their book. */
const FROM_BOOKS: Record<string, string> = {
  'Booming Blade': BOOK_SUPPLEMENT_2,
  'Silvery Barbs': BOOK_SUPPLEMENT_7,
};

const spellTable = (written: Record<string, WrittenTip>): SpellTable =>
  new Map(
    Object.entries(written).map(([name, tip]) => {
      if (tip.from) return [name, withSource(tip)];
      const book = FROM_BOOKS[name];
      return [name, { ...tip, ...(book ? { source: book, url: '' } : SPELL_SRD_SOURCE) }];
    }),
  );

/** What players keep asking about a spell, and the answer. */
export const SPELL_FORUM_RULINGS = spellTable(community);
/** On the spells that come up every evening. */
export const SPELL_TIPS_SOURCED = spellTable(sourced);
/** On spells that are often misread. */
export const SPELL_RULINGS = spellTable(rulings);
/** On the other cantrips and spells up to level 3. */
export const SPELL_TIPS_LOW = spellTable(low);
/** On the other spells from level 4. */
export const SPELL_TIPS_HIGH = spellTable(high);
