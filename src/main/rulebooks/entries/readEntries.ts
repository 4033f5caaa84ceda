import type { Job } from '@main/jobs/job';
import type { Core } from '@main/shell/core';
import type { ReadChoice } from '@shared/rulebooks/bookReads';
import type { BookRead } from './bookRead';
import { readWithAi } from './readWithAi';
import { showRead } from './showRead';

/** What the list of jobs and a closed import say of a read: "Tides of Ilmar waits for an answer." */
const toldOf = ({ name, question, status }: BookRead): string =>
  question
    ? `${name} waits for an answer.`
    : `${name} ${status === 'done' ? 'is read' : 'stopped'}.`;

/**
 * Takes their entries out of books, and says what came of it: first what costs nothing in all of them, then
 * with an AI what it was chosen for. `budget`: what the game master agreed to meanwhile.
 */
export const readEntries = (
  core: Core,
  choices: readonly ReadChoice[],
  job: Job,
  budget?: number,
): Promise<string[]> => {
  const { bookReads } = core;
  const ids = choices.map(({ id }) => id);
  return bookReads.during(ids, async (letGo) => {
    const opened = [];
    for (const [at, choice] of choices.entries()) {
      job.progress('Checking the numbers', at, choices.length);
      opened.push(await bookReads.readFree(choice, job));
    }
    const told: string[] = [];
    for (const { read, steps } of opened) {
      const ended = steps.length > 0 ? await readWithAi(core, read, steps, job, budget) : read;
      if (!ended.question) await showRead(core, ended);
      letGo(ended.id);
      told.push(toldOf(ended));
    }
    return told;
  });
};
