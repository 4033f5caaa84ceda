import { upperFirst } from '@shared/basics/upperFirst';
import type { z } from 'zod';

/** How the schemas' own messages begin, where no sentence was written for a bound. */
const UNWRITTEN = /^(Invalid|Too|Unrecognized) /;

/** Why a request can't be carried out as it was sent, in words for the game master. */
export function misfitText({ issues }: Pick<z.ZodError, 'issues'>): string {
  return [...new Set(issues.map(sentence))].join('. ');
}

function sentence(issue: z.core.$ZodIssue): string {
  if (issue.code === 'invalid_key') return misfitText(issue);
  if (!UNWRITTEN.test(issue.message)) return upperFirst(issue.message);
  if (issue.code === 'too_big') {
    if (issue.origin === 'string')
      return `That is too long: shorten it to ${issue.maximum} characters`;
    if (issue.origin === 'array') return `That is too much at once: take ${issue.maximum} at most`;
    if (issue.origin === 'number') return `That is too much: ${issue.maximum} is the most`;
  }
  if (issue.code === 'too_small') {
    if (issue.origin === 'string') return 'Something is still empty: fill it in';
    if (issue.origin === 'number') return `That is too little: ${issue.minimum} is the least`;
  }
  return 'Nothing was changed: this window sent something that has no place here. Close it and open it again';
}
