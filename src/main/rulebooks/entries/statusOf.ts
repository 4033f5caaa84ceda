import type { ReadStatus, ReadStripe } from '@shared/rulebooks/bookReads';
import type { BookRead } from './bookRead';

/** How far a book is, for the windows. */
export function statusOf(read: BookRead): ReadStatus {
  const { id, name, length, spent, unit, estimate, question, checked, rules, free } = read;
  const counts = { free, ai: Object.keys(rules).length, picture: 0, you: 0 };
  // What an AI didn't find stays as it is printed.
  for (const { how, value } of Object.values(checked)) if (value) counts[how]++;
  return {
    id,
    name,
    length,
    step: read.answered,
    steps: read.steps,
    spent,
    unit,
    estimate,
    question,
    counts,
    stripes: stripesOf(read),
  };
}

function stripesOf({ parts, checked, rules, choice, now }: BookRead): ReadStripe[] {
  const toRead = new Set(choice?.rules);
  const stripes = parts.map((kind, part): ReadStripe => {
    if (part in rules) return 'ai';
    if (kind === 'rules') return toRead.has(part) ? 'todo' : 'story';
    if (kind === 'check') return choice?.checks ? 'todo' : 'story';
    return kind;
  });
  for (const { part, how } of Object.values(checked)) {
    if (parts[part] === 'check' && stripes[part] !== 'you') {
      stripes[part] = how === 'you' ? 'you' : 'ai';
    }
  }
  if (now !== null) stripes[now] = 'now';
  return stripes;
}
