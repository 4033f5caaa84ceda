import type { Phrase } from '../notes/phraseFinder';
import { levelWords, type SrdSpell } from '../rulebooks/srd';
import { type RulesEntry, shelfChapter } from './rulesEntry';
import { MAGIC_ENTRIES } from './texts/magic';
import { PLANE_ENTRIES } from './texts/planes';
import { GLOSSARY_SUMMARIES } from './texts/summaries';
import { COMMON_WORD_SPELLS, TERM_CHIPS } from './texts/terms';

/** A word of the rules that says in a text what it means. */
export interface RulesTerm extends Phrase {
  title: string;
  kind: 'cond' | 'rule' | 'spell';
  /** "Condition", "Rules Glossary", "Level 3 Evocation" */
  about: string;
  /** A few sentences without marks. */
  short: string;
}

/** Titles that are everyday words: in a text they seldom mean the rule. */
const NO_TERMS = new Set([
  'Armor',
  'Ready',
  'Flying',
  'Falling',
  'Influence',
  'Telepathy',
  'What magic is',
  'Magic items',
  'Places of magic',
  'Artifice',
]);

const MOST_SHORT = 280;

/** The first paragraph of a rules text, without its marks. */
export function firstParagraph(text: string): string {
  const [first = ''] = text
    .replaceAll(/\*\*|_/g, '')
    .trim()
    .split(/\n{2,}/);
  return first.length > MOST_SHORT ? `${first.slice(0, MOST_SHORT)}…` : first;
}

/** All that is linked in a rules text. Where two hold the same place, the longer one wins. */
export function rulesTerms(spells: readonly SrdSpell[]): RulesTerm[] {
  const terms = new Map<string, RulesTerm>();
  const add = (text: string, term: Omit<RulesTerm, 'text' | 'exact'>, exact = false) => {
    const key = text.toLowerCase();
    if (!terms.has(key)) terms.set(key, { ...term, text, exact });
  };
  for (const [title, { kind, text }] of TERM_CHIPS) {
    add(title, {
      title,
      kind: kind === 'Condition' ? 'cond' : 'rule',
      about: kind,
      short: text,
    });
  }
  for (const entry of [...GLOSSARY_SUMMARIES, ...PLANE_ENTRIES, ...MAGIC_ENTRIES]) {
    if (!NO_TERMS.has(entry.title)) add(entry.title, ofEntry(entry));
  }
  const opportunity = terms.get('opportunity attacks');
  if (opportunity) add('Opportunity Attack', opportunity);
  for (const { name, level, school, desc } of spells) {
    if (name.length <= 3 || COMMON_WORD_SPELLS.has(name)) continue;
    const about = level === 0 ? `${school} cantrip` : `${levelWords(level)} ${school} spell`;
    const term = { title: name, kind: 'spell', about, short: firstParagraph(desc) } as const;
    // Whoever would "shatter" a door casts nothing: a single word is a spell with its capital only.
    add(name, term, !name.includes(' '));
  }
  return [...terms.values()].sort((a, b) => b.text.length - a.text.length);
}

const ofEntry = (entry: RulesEntry) => ({
  title: entry.title,
  kind: 'rule' as const,
  about: shelfChapter(entry),
  short: firstParagraph(entry.text),
});
