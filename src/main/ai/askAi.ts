import type { Job } from '@main/jobs/job';
import type { Asked } from '@main/shell/handlers';
import type { AiQuestion } from '@shared/ai/question';
import type { Started } from '@shared/jobs/job';
import type { JobResult } from '@shared/jobs/kinds';
import { chosenService, sourceLine } from './choices';
import { generateText, type TextRequest } from './generateText';

interface QuestionJob<Kind extends AiQuestion> {
  /** The request that asks it. */
  kind: Kind;
  /** What it is about, such as a card: one question at a time, and its newest answer counts. */
  key?: string;
  /** What the list of jobs says: "Describing the scene". */
  title: string;
}

/** Asks the service that was chosen for a text. It ends when the game master stops the job. */
type Generate = (request: Omit<TextRequest, 'signal'>) => Promise<string>;

/**
 * The one way to ask an AI service. The question is a job: it can be stopped, and its answer waits, also
 * over the end of the program, until the game master keeps or discards it.
 *
 * 1. The request says what is asked, what the service writes, and how many tokens both usually take
 *    (`src/shared/<subsystem>/aiRequests.ts`):
 *
 *        'ai:letter': question(z.object({ entityId: Id, ask: Wish }), {
 *          answer: z.object({ text: z.string() }),
 *          size: { sent: 900, received: 300 },
 *        }),
 *
 * 2. The handler gathers what goes along, and asks. What it answers is the result, without `source`:
 *
 *        'ai:letter': ({ entityId, ask }, asked) =>
 *          askAi(asked, { kind: 'ai:letter', key: entityId, title: 'Writing a letter' }, async (generate) => ({
 *            text: await generate({ system: LETTER, prompt: letterPrompt(asked.campaign, entityId, ask) }),
 *          })),
 *
 * 3. The screen has a button with the price beside it, and shows whatever comes of the question: the wait,
 *    the answer, or a failure with "Try again":
 *
 *        const letter = useAsking(cardsAiRequests, 'ai:letter', {
 *          key: entityId,
 *          input: (words) => ({ entityId, ask: words }),
 *        });
 *
 *        <WishField asking={letter} placeholder="Who it is from, and what they want" />
 *        <AskButton asking={letter} label="Write it" busy="Writing…" />
 *        <AiSuggestion
 *          asking={letter}
 *          uses={[{ label: 'Use this', use: ({ text }) => act('entity:update', …) }]}
 *        />
 *
 * In tests `standInForTests()` of `tests/aiStandIn.ts` answers for every service.
 *
 * Nothing is written into the campaign before a `use` does it. A service that can't be asked yet and one
 * that fails both end as a sentence, which `AiSuggestion` shows.
 */
export async function askAi<Kind extends AiQuestion>(
  { core, campaign }: Pick<Asked, 'core' | 'campaign'>,
  { kind, key = '', title }: QuestionJob<Kind>,
  write: (generate: Generate, job: Job) => Promise<Omit<JobResult<Kind>, 'source'>>,
): Promise<Started<JobResult<Kind>>> {
  const service = await chosenService(core, 'text');
  const done = () => 'Waits until you keep it or discard it';
  return core.jobs.start({ kind, key, title, campaign, done }, async (job) => {
    job.progress(`${service.info.name} is writing`);
    const written = await write(
      (request) => generateText(service, { ...request, signal: job.signal }),
      job,
    );
    return { ...written, source: sourceLine(service) } as JobResult<Kind>;
  });
}
