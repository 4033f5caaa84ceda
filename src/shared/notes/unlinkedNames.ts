import { type Block, blockRuns, isHeading } from './blocks';
import { findAll, type Matcher } from './matcher';
import { flat, snippet } from './paragraphLinks';

/** Capitalised words that are no names, and don't begin one. */
const MENTION_STOP_WORDS: ReadonlySet<string> = new Set(
  (
    'I A An The This That These Those He She It They We You His Her Its Their Our Your If When ' +
    'While But And Or So As At In On Of To For With By From After Before Then There Here Chapter ' +
    'Part Act Scene Session Appendix DM DC XP HP AC CR PC PCs NPC NPCs Each Every Any Some No Not ' +
    'One Two Three Strength Dexterity Constitution Intelligence Wisdom Charisma Common Hit Melee ' +
    'Ranged Weapon Attack Monday Mr Mrs'
  ).split(' '),
);

const JOINING_WORDS = new Set(['of', 'the']);
const CAPITALISED = "\\p{Lu}[\\p{L}'’-]*";
const NAMES = new RegExp(
  `(?<![\\p{L}\\p{N}'’-])${CAPITALISED}(?:\\s+(?:(?:of|the)\\s+)*${CAPITALISED})*`,
  'gu',
);
const BEFORE_SENTENCE = '\n.!?:;"“(';
const MOST = 40;

export interface UnlinkedName {
  name: string;
  count: number;
  /** The words around its first use. */
  text: string;
}

/** Names in a note that could become cards, most used first. */
export function unlinkedNames(
  blocks: readonly Block[],
  matcher: Matcher,
  ignore: readonly string[],
): UnlinkedName[] {
  const ignored = new Set(ignore.map((name) => name.toLowerCase()));
  const names = new Map<string, UnlinkedName>();
  /** Single words that begin a sentence: a name only if they also stand elsewhere. */
  const doubtful: string[] = [];

  for (const runs of blocks.filter((block) => !isHeading(block)).flatMap(blockRuns)) {
    const { text, blocked } = flat(runs);
    const linked = [...blocked, ...findAll(text, matcher, blocked)];
    for (const match of text.matchAll(NAMES)) {
      const startsSentence = isSentenceStart(text, match.index);
      const { name, offset } = withoutSmallWords(match[0], startsSentence);
      const from = match.index + offset;
      const to = from + name.length;
      const isShout = name === name.toUpperCase() && name.length < 5;
      if (name.length < 3 || isShout || MENTION_STOP_WORDS.has(name)) continue;
      if (ignored.has(name.toLowerCase())) continue;
      if (linked.some((range) => range.from < to && from < range.to)) continue;

      if (startsSentence && !offset && !/\s/.test(name)) {
        doubtful.push(name);
        continue;
      }
      const known = names.get(name);
      if (known) known.count++;
      else names.set(name, { name, count: 1, text: snippet(text, from, to) });
    }
  }
  for (const name of doubtful) {
    const known = names.get(name);
    if (known) known.count++;
  }
  return [...names.values()]
    .sort((a, b) => b.count - a.count || a.name.localeCompare(b.name))
    .slice(0, MOST);
}

function isSentenceStart(text: string, at: number): boolean {
  let before = at - 1;
  while (text[before] === ' ' || text[before] === '\t') before--;
  return before < 0 || BEFORE_SENTENCE.includes(text[before]!);
}

/** "When the Black Tower" is the Black Tower at the start of a sentence. */
function withoutSmallWords(
  found: string,
  startsSentence: boolean,
): { name: string; offset: number } {
  const name = found.replace(/['’]s$/, '');
  let offset = 0;
  while (startsSentence) {
    const [, word, gap] = /^(\S+)(\s+)/.exec(name.slice(offset)) ?? [];
    if (!word || !gap || !(MENTION_STOP_WORDS.has(word) || JOINING_WORDS.has(word))) break;
    offset += word.length + gap.length;
  }
  return { name: name.slice(offset), offset };
}
