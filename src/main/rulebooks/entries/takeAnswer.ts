import type { BookKind } from '@shared/rulebooks/bookReads';
import type { HomebrewPack } from '@shared/rulebooks/homebrewPack';
import type { BookRead, CheckedEntry } from './bookRead';
import { checkMonster } from './checkMonster';
import { openRules, underOneName } from './collect';
import type { ReadStep } from './planBook';
import { readBookReply } from './readReply';

/** Puts an answer where it belongs in a book. */
export function takeAnswer(read: BookRead, step: ReadStep, answer: string): void {
  const found = readBookReply(answer, read.name, step.locator);
  if (step.is === 'rules') {
    const rules = underOneName(found.rules, openRules(read.rules[step.part - 1]));
    read.rules[step.part] = { ...found, rules };
  } else read.checked[step.key] = checkedEntry(step, found, 'ai');
  delete read.gaveUp[step.key];
  read.answered++;
}

type Asked = Pick<CheckedEntry, 'kind' | 'name' | 'part' | 'page' | 'text'>;

const LISTS = { creatures: 'monsters', spells: 'spells', items: 'items' } as const;
const WHAT: Record<BookKind, string> = { creatures: 'stat block', spells: 'spell', items: 'item' };

/** What an answer has of the entry that it was asked for; `how`: what the service read it from. */
export function checkedEntry(
  { kind, name, part, page, text }: Asked,
  found: HomebrewPack,
  how: 'ai' | 'picture',
): CheckedEntry {
  const list: readonly { name: string }[] = found[LISTS[kind]];
  const isIt = (one: { name: string }) => one.name.toLowerCase() === name.toLowerCase();
  const value = (list.find(isIt) ?? list[0] ?? null) as CheckedEntry['value'];
  const problems = value ? problemsOf(value) : [`the AI found no ${WHAT[kind]}`];
  const entry = { kind, name: value?.name ?? name, part, page, value, problems };
  return problems.length > 0 ? { ...entry, how: 'you', text } : { ...entry, how };
}

function problemsOf(value: NonNullable<CheckedEntry['value']>): string[] {
  if ('statblock' in value) return checkMonster(value);
  const text = 'desc' in value ? value.desc : value.description;
  return text ? [] : ['no description found'];
}
