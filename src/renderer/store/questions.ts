import type { RequestName } from '@shared/requests';
import { callChannel } from './callChannel';
import { keepIfEqual } from './keepIfEqual';

/** What is known of a question: its newest answer, and why there is none newer. */
export interface Known {
  answer?: unknown;
  failure?: string;
}

/** Something that parts of this window show and that the store doesn't hold. */
interface Question {
  channel: RequestName;
  input: unknown;
  known: Known;
  /** Those who show it: each is called when `known` is another. */
  readers: Set<() => void>;
  timesAsked: number;
  /** Which of these times `known` is from. */
  shownTime: number;
  /** Which campaign of this window `known` is from. */
  campaign: number;
}

const questions = new Map<string, Question>();

/** The last answers to questions that nobody shows now: who comes back sees them at once. */
const remembered = new Map<string, Known>();
const MOST_REMEMBERED = 40;

/** Undefined when nothing is known yet: another screen that had an answer still shows it. */
export const knownOf = (key: string): Known | undefined =>
  somethingOf(questions.get(key)?.known) ?? remembered.get(key);

let campaign = 0;

/** To be called when another campaign is open, or none. */
export function forgetAnswers(): void {
  campaign++;
  remembered.clear();
}

export const NOTHING: Known = {};
const somethingOf = (known: Known | undefined) => (known === NOTHING ? undefined : known);

/**
 * Has a question asked now and with every refresh, until the last of its readers goes. Who showed it
 * before hands over what it knew then: where the answer is still equal, nothing is drawn again.
 */
export function showQuestion(
  key: string,
  { channel, input, before }: { channel: RequestName; input: unknown; before?: Known },
  onChange: () => void,
): () => void {
  let question = questions.get(key);
  if (!question) {
    const fresh = { readers: new Set<() => void>(), timesAsked: 0, shownTime: 0, campaign };
    const known = somethingOf(before) ?? remembered.get(key) ?? NOTHING;
    question = { channel, input, known, ...fresh };
    questions.set(key, question);
    void ask(question).then((show) => show());
  }
  const { readers } = question;
  readers.add(onChange);
  return () => {
    readers.delete(onChange);
    if (readers.size === 0 && questions.get(key)?.readers === readers) drop(key);
  };
}

function drop(key: string): void {
  const { known, campaign: from } = questions.get(key)!;
  questions.delete(key);
  remembered.delete(key); // to be the latest again
  // The parts of a campaign go only after it has been closed.
  if (known.answer !== undefined && from === campaign)
    remembered.set(key, { answer: known.answer });
  if (remembered.size > MOST_REMEMBERED) remembered.delete(remembered.keys().next().value!);
}

/** Shows an answer that has come, unless a newer one is shown already. */
export type Show = () => void;

/** Asks every question that is shown now. The answers are shown when the refresh wants them to be. */
export const askAll = (): Promise<Show>[] => [...questions.values()].map(ask);

/** Asks one question again, for what changes without a change of the campaign. */
export async function askAgain(channel: RequestName): Promise<void> {
  const asked = [...questions.values()].filter((question) => question.channel === channel);
  for (const show of await Promise.all(asked.map(ask))) show();
}

/** The answers that come within that time. Each later one is shown by itself. */
export async function comeWithin(ms: number, answers: Promise<Show>[]): Promise<Show[]> {
  const come: Show[] = [];
  let isOver = answers.length === 0;
  const all = answers.map(async (answer) => {
    const show = await answer;
    if (isOver) show();
    else come.push(show);
  });
  if (!isOver) await Promise.race([Promise.all(all), new Promise((done) => setTimeout(done, ms))]);
  isOver = true;
  return come;
}

async function ask(question: Question): Promise<Show> {
  const time = ++question.timesAsked;
  const from = campaign;
  let reply: Known;
  try {
    reply = { answer: await callChannel(question.channel, question.input as undefined) };
  } catch (cause) {
    reply = { failure: (cause as Error).message };
  }
  return () => {
    if (time <= question.shownTime) return;
    question.shownTime = time;
    question.campaign = from;
    show(question, reply);
  };
}

function show(question: Question, reply: Known): void {
  const { answer } = question.known;
  const next = 'answer' in reply ? reply : { ...reply, answer };
  const known = keepIfEqual(question.known, next);
  if (known === question.known) return;
  question.known = known;
  for (const onChange of question.readers) onChange();
}
