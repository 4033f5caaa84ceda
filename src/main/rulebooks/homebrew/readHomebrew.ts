import type { HomebrewPack } from '@shared/rulebooks/homebrewPack';
import { homebrewMonster } from './fivetoolsCreature';
import { homebrewItem } from './fivetoolsItem';
import { homebrewRules, PLAIN_RULES } from './fivetoolsRules';
import { homebrewSpell } from './fivetoolsSpell';
import { namedEntries } from './fivetoolsText';
import { entriesOf, listOf, readEach, recordOf, textOf, withoutExtension } from './values';

export interface Unread {
  /** The names of entries that are left out because they can't be read. */
  unread: string[];
}

/** The lists of such a file that are read. What other lists hold is counted as left out. */
const KNOWN = new Set([
  '_meta',
  '$schema',
  'class',
  'subclass',
  'classFeature',
  'subclassFeature',
  'race',
  'subrace',
  'monster',
  'item',
  'baseitem',
  'spell',
  ...PLAIN_RULES.keys(),
]);

/** A homebrew file in the form of 5etools: an object with a list for each kind of entry. */
export function readHomebrew(data: unknown, fileName: string): HomebrewPack & Unread {
  const lists = recordOf(data);
  const [source] = entriesOf(recordOf(lists._meta).sources);
  const name = textOf(source?.full) || withoutExtension(fileName);

  let skipped = 0;
  for (const [key, value] of Object.entries(lists)) {
    if (!KNOWN.has(key) && Array.isArray(value)) skipped += value.length;
  }
  const whole = (value: unknown) => namedEntries(value).filter(({ _copy }) => !_copy);
  const creatures = whole(lists.monster);
  skipped += listOf(lists.monster).length - creatures.length;
  const unread: string[] = [];
  return {
    name,
    monsters: readEach(creatures, homebrewMonster, unread),
    items: readEach([...whole(lists.item), ...whole(lists.baseitem)], homebrewItem, unread),
    spells: readEach(whole(lists.spell), homebrewSpell, unread),
    rules: homebrewRules(lists, name, unread),
    skipped,
    unread,
  };
}
