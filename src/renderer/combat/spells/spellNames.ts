import { type Found, type Phrase, PhraseFinder } from '@shared/notes/phraseFinder';
import type { SrdSpell } from '@shared/rulebooks/srd';

/** Texts of spells and powers by name, from the sheets of those who have them. */
export type Glossary = Readonly<Record<string, string>>;

/** Spells whose names are words of every day: they are only meant where a sheet knows them. */
const COMMON_WORDS: ReadonlySet<string> = new Set(
  'Light, Shield, Message, Mending, Command, Darkness, Silence, Resistance, Sanctuary, Friends, Teleport, Guidance, Confusion, Alarm, Fly, Heal, Slow, Sleep, Fear, Wish, Haste, Bless, Bane, Knock, Jump, Gate, Web, Etherealness, Invisibility, Regenerate, Sending, Commune'.split(
    ', ',
  ),
);

interface Known {
  spells: readonly SrdSpell[];
  finder: PhraseFinder<Phrase>;
}
/** All lines of a panel share one glossary: its names are put in order once. */
const finders = new WeakMap<Glossary, Known>();

/** The names of spells and powers in a text; a longer one wins over those it contains. */
export function findSpells(
  text: string,
  glossary: Glossary,
  spells: readonly SrdSpell[],
): Found<Phrase>[] {
  let known = finders.get(glossary);
  if (known?.spells !== spells) {
    const fromRules = spells.map(({ name }) => name).filter((name) => !COMMON_WORDS.has(name));
    const names = [...new Set([...Object.keys(glossary), ...fromRules])]
      .filter((name) => name.length > 2)
      .sort((a, b) => b.length - a.length);
    known = {
      spells,
      finder: new PhraseFinder(names.map((name) => ({ text: name, exact: true }))),
    };
    finders.set(glossary, known);
  }
  return known.finder.find(text);
}
