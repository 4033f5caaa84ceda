import type { BookKind } from '@shared/rulebooks/bookReads';
import type { HomebrewPack, PackRule } from '@shared/rulebooks/homebrewPack';
import type { EntryInShort } from '@shared/rulebooks/importRequests';
import type { BookRead, FreeRead } from './bookRead';
import { checkMonster } from './checkMonster';

/** How an entry was read, and what doesn't add up in it. */
export type EntryMark = Pick<EntryInShort, 'how' | 'problems' | 'picture' | 'isAsPrinted'>;

export interface Collected {
  pack: HomebrewPack;
  /** A mark for each entry of the lists that an AI can have read again. */
  marks: Record<'monsters' | 'items' | 'spells', EntryMark[]>;
}

const LISTS = { creatures: 'monsters', items: 'items', spells: 'spells' } as const;

/**
 * Everything that was read of a book: what adds up by itself, then what doesn't, as an AI read it again or
 * else as it is printed, then what the AI found beside the rules that it was asked for. What stands there
 * already is not taken from it once more. An entry keeps its place when it is read again.
 */
export function collect(
  { pack: free, doubtful }: FreeRead,
  { name, pdf, checked, gaveUp, rules, choice }: BookRead,
): Collected {
  const pack: HomebrewPack = {
    name,
    monsters: [...free.monsters],
    items: [...free.items],
    spells: [...free.spells],
    rules: [...free.rules],
    skipped: free.skipped,
  };
  const isFree = () => ({ how: 'free' as const, problems: [] });
  const marks: Collected['marks'] = {
    monsters: free.monsters.map(isFree),
    items: free.items.map(isFree),
    spells: free.spells.map(isFree),
  };
  const add = (kind: BookKind, value: { name: string }, mark: EntryMark) => {
    (pack[LISTS[kind]] as { name: string }[]).push(value);
    marks[LISTS[kind]].push(mark);
  };
  for (const { key, kind, page, problems, value } of doubtful) {
    const read = checked[key];
    const canBeDrawn = pdf && page !== null && kind === 'creatures' && read?.how === 'you';
    const picture = canBeDrawn ? key : undefined;
    if (read?.value) add(kind, read.value, { how: read.how, problems: read.problems, picture });
    else {
      const why = read?.problems ?? gaveUp[key]?.why ?? [];
      const all = [...new Set([why, problems].flat())];
      add(kind, value, { how: 'you', problems: all, picture, isAsPrinted: true });
    }
  }
  const known = {
    creatures: namesIn(pack.monsters),
    items: namesIn(pack.items),
    spells: namesIn(pack.spells),
  };
  const parts = Object.entries(rules).map(([part, read]) => ({ part: Number(part), read }));
  for (const { read } of parts) {
    for (const kind of ['creatures', 'items', 'spells'] as const) {
      if (!choice?.[kind]) continue;
      for (const value of read[LISTS[kind]]) {
        const own = value.name.toLowerCase();
        if (known[kind].has(own)) continue;
        known[kind].add(own);
        const problems = 'statblock' in value ? checkMonster(value) : [];
        add(kind, value, { how: problems.length > 0 ? 'you' : 'ai', problems });
      }
    }
  }
  pack.rules.push(...joinedRules(parts.map(({ part, read }) => ({ part, rules: read.rules }))));
  return { pack, marks };
}

const namesIn = (entries: readonly { name: string }[]): Set<string> =>
  new Set(entries.map(({ name }) => name.toLowerCase()));

/**
 * The rules of all parts, from the first to the last. What goes on in the next part is one entry; of two
 * that only share their name and chapter, the longer one stays.
 */
function joinedRules(parts: readonly { part: number; rules: PackRule[] }[]): PackRule[] {
  const joined: { rule: PackRule; last: number }[] = [];
  for (const { part, rules } of parts.toSorted((a, b) => a.part - b.part)) {
    for (const rule of rules) {
      const begun = joined.find((one) => one.last === part - 1 && one.rule.id === rule.id);
      if (begun) {
        begun.rule = { ...begun.rule, text: joinedText(begun.rule.text, rule.text) };
        begun.last = part;
        continue;
      }
      const same = joined.find(({ rule: { id } }) => id === rule.id);
      if (!same) joined.push({ rule, last: part });
      else if (rule.text.length > same.rule.text.length) Object.assign(same, { rule, last: part });
    }
  }
  return joined.map(({ rule }) => rule);
}

/** What a service repeats of the part before stands at the beginning, and is left out. */
function joinedText(begun: string, more: string): string {
  const known = new Set(begun.split('\n').map((line) => line.trim()));
  const lines = more.split('\n');
  const first = lines.findIndex((line) => line.trim() && !known.has(line.trim()));
  return first < 0 ? begun : `${begun}\n${lines.slice(first).join('\n')}`;
}

/** The rules of a part that can go on in the next: the last one, and the last class. */
export function openRules(read: HomebrewPack | undefined): PackRule[] {
  const rules = read?.rules ?? [];
  const last = rules.at(-1);
  const lastClass = rules.findLast(({ chapter }) => /class/i.test(chapter));
  return [...new Set([lastClass, last])].filter((rule) => rule !== undefined);
}

/** Gives what goes on in the next part the name that it has there: a service may call it "… (continued)". */
export const underOneName = (rules: readonly PackRule[], begun: readonly PackRule[]): PackRule[] =>
  rules.map((rule) => {
    const same = begun.find(({ title }) => plain(title) === plain(rule.title));
    return same ? { ...rule, id: same.id, title: same.title, chapter: same.chapter } : rule;
  });

const plain = (title: string): string =>
  title
    .toLowerCase()
    .replace(/\bcont(?:inued|\.)/g, '')
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim();
