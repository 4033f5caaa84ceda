import { AiError, type AiFailure } from '@main/ai/aiError';
import { askPatiently, MINUTE } from '@main/ai/askPatiently';
import { chosenService, priceOf } from '@main/ai/choices';
import { generateText } from '@main/ai/generateText';
import { logError } from '@main/basics/errorLog';
import { sentenceOf } from '@main/basics/faults';
import type { Job } from '@main/jobs/job';
import type { Core } from '@main/shell/core';
import { upperFirst } from '@shared/basics/upperFirst';
import type { ReadQuestion } from '@shared/rulebooks/bookReads';
import {
  checkSize,
  costIn,
  costWords,
  estimated,
  rulesSize,
  sumOf,
  unitOf,
} from '@shared/rulebooks/readCosts';
import type { BookRead } from './bookRead';
import { openRules } from './collect';
import { questionFor } from './homebrewPrompt';
import type { ReadStep } from './planBook';
import { takeAnswer } from './takeAnswer';

/** A long book shows its price once on the example of its first answers. */
const SAMPLE_AFTER = 3;
const SAMPLE_FROM = 20;
/** So much more than what was agreed to may a book cost before it asks. */
const OVER = 1.2;
/** Whoever fails so often in the same way fails at every question. */
const SAME_REFUSALS = 3;

/** So long a service that can't be reached is asked again. */
const LONGEST_WAIT = 30 * MINUTE;

type Outcome =
  | { answer: string }
  /** This question has no answer; the next one may. */
  | { refused: string; kind: AiFailure }
  /** Nobody answers any more. */
  | { limit: string }
  | 'stopped';

type Reader = Pick<Core, 'profile' | 'keys' | 'bookReads'>;

/**
 * Puts the questions about a book to an AI, one after the other. It ends when all are answered, when the
 * game master stops it, or with a question to them. Each answer is saved before the next is asked for.
 */
export async function readWithAi(
  core: Reader,
  book: BookRead,
  steps: readonly ReadStep[],
  job: Job,
  budget?: number,
): Promise<BookRead> {
  const price = () => priceOf(core.profile, 'text');
  const unit = unitOf(price());
  const start = book.unit === unit ? book.spent : 0;
  const [low, high] = estimated(sumOf(steps.map(sizeOf)), price());
  const read: BookRead = {
    ...book,
    unit,
    spent: start,
    estimate: [start + low, start + high],
    budget: (book.unit === unit && budget) || start + high,
  };
  const save = () => core.bookReads.save(read);
  const end = (status: BookRead['status'], question: ReadQuestion | null = null) => {
    Object.assign(read, { status, question, now: null });
    return save();
  };
  const limit = (text: string) =>
    end('paused', { kind: 'limit', text, estimate: null, cheaper: null });
  const say = (text: string, at: number) => {
    if (!job.signal.aborted) job.progress(text, at, steps.length);
  };

  let refusals: { kind: AiFailure | null; count: number } = { kind: null, count: 0 };
  core.bookReads.show(read, job.view.id);
  try {
    await save();
    for (const [at, step] of steps.entries()) {
      if (job.signal.aborted) return await end('stopped');
      read.now = step.part;
      const where = `${at + 1} of ${steps.length}`;
      say(`AI reading ${read.name}: ${labelOf(step)} (${where})…`, at);
      const outcome = await ask(core, read, step, job, (text) =>
        say(`Waiting for the AI service (${where}): ${text}`, at),
      );
      if (outcome === 'stopped') return await end('stopped');
      if ('limit' in outcome) return await limit(`${outcome.limit} ${SAVED}`);
      if ('refused' in outcome) {
        const { refused: why, kind } = outcome;
        read.gaveUp[step.key] = { where: labelOf(step), why };
        refusals = { kind, count: refusals.kind === kind ? refusals.count + 1 : 1 };
        if (refusals.count === SAME_REFUSALS || refusals.count === steps.length) {
          return await limit(`${upperFirst(why).replace(/\.?$/, '.')} ${SAVED}`);
        }
      } else {
        refusals = { kind: null, count: 0 };
        takeAnswer(read, step, outcome.answer);
      }
      const made = at + 1;
      await save();

      const question = costQuestion(read, {
        start,
        made,
        left: steps.slice(made),
        isFree: high === 0,
      });
      if (question) return await end('paused', question);
    }
    return await end('done');
  } catch (failure) {
    logError('reading a rule book', failure);
    return limit(sentenceOf(failure, 'Reading the book'));
  }
}

const SAVED = 'What was read is saved; continue when it is sorted out.';

const sizeOf = ({ is, text }: ReadStep) =>
  is === 'check' ? checkSize(text.length) : rulesSize(text.length);

const labelOf = (step: ReadStep): string => (step.is === 'check' ? step.name : step.locator);

/** Asks until there is an answer, or none to be had. */
async function ask(
  core: Reader,
  read: BookRead,
  step: ReadStep,
  { signal }: Job,
  say: (text: string) => void,
): Promise<Outcome> {
  const runsOn = step.is === 'rules' ? openRules(read.rules[step.part - 1]) : [];
  const question = questionFor(step, read.name, runsOn);
  try {
    const answer = await askPatiently(
      async () =>
        generateText(await chosenService(core, 'text'), {
          ...question,
          onUsage: ({ tokensIn: sent, tokensOut: received }) => {
            read.spent += costIn(read.unit, { sent, received }, priceOf(core.profile, 'text'));
          },
        }),
      { signal, longestMs: LONGEST_WAIT, say },
    );
    return { answer };
  } catch (failure) {
    if (signal.aborted) return 'stopped';
    if (!(failure instanceof AiError)) throw failure;
    const { kind, message, endsAll } = failure;
    if (endsAll) return { limit: message };
    return { kind, refused: kind === 'broken' ? 'the AI answer came back broken twice' : message };
  }
}

interface SoFar {
  /** What had been spent before this run, and how many questions it has put since. */
  start: number;
  made: number;
  left: readonly ReadStep[];
  isFree: boolean;
}

/** What the game master is asked once the first answers show what the book really costs. */
function costQuestion(read: BookRead, { start, made, left, isFree }: SoFar): ReadQuestion | null {
  if (isFree || left.length === 0 || made < SAMPLE_AFTER) return null;
  const { spent, unit, budget } = read;
  const each = (spent - start) / made;
  const whole = (amount: number) => (unit === 'tokens' ? Math.round(amount) : amount);
  const forMore = (count: number) =>
    [whole(spent + each * count * 0.85), whole(spent + each * count * 1.2)] as const;
  const estimate = forMore(left.length);
  const checks = left.filter(({ is }) => is === 'check').length;
  const cheaper = checks < left.length ? forMore(checks) : null;
  const words = (low: number, high = low) => costWords([low, high], unit).main;
  const about = words(...estimate);

  if (!read.isSampled && made === SAMPLE_AFTER && made + left.length > SAMPLE_FROM) {
    read.isSampled = true;
    const text = `The first ${SAMPLE_AFTER} parts cost about ${words(each)} each, so the whole book will be about ${about}.`;
    return { kind: 'sample', text, estimate, cheaper };
  }
  if (estimate[0] <= budget * OVER) return null;
  const text = `This book is costing more than we thought: about ${about}, not ${words(budget)}, because the parts are longer or harder than they looked.`;
  return { kind: 'over', text, estimate, cheaper };
}
