import { plainRules } from '@shared/reference/plainRules';
import type { HomebrewPack, ImportKind } from '@shared/rulebooks/homebrewPack';
import type { EntryInShort } from '@shared/rulebooks/importRequests';
import { levelWords } from '@shared/rulebooks/srd';

/** A line on each entry of a pack, by which the game master decides whether to keep it. */
export const entriesInShort = (pack: HomebrewPack): Record<ImportKind, EntryInShort[]> => ({
  monsters: pack.monsters.map(({ name, source, statblock }) => {
    const { size, creatureType, ac, hp, cr } = statblock;
    const kind = `${size} ${creatureType}`.trim();
    const facts = [kind, ac && `AC ${ac}`, hp && `HP ${hp}`, cr && `CR ${cr}`, source];
    return { name, about: facts.filter(Boolean).join(' · ') };
  }),
  items: pack.items.map(({ name, summary, description }) => ({
    name,
    about: [summary, inShort(description, 200)].filter(Boolean).join(' — '),
  })),
  spells: pack.spells.map(({ name, level, school, desc }) => ({
    name,
    about: [levelWords(level), school, inShort(desc, 200)].filter(Boolean).join(' · '),
  })),
  rules: pack.rules.map(({ title, chapter, text }) => ({
    name: `${title} (${chapter})`,
    about: inShort(text, 240),
  })),
});

const inShort = (text: string, most: number) => plainRules(text.slice(0, 2 * most)).slice(0, most);
