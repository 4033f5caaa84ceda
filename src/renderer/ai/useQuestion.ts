import { speak } from '@renderer/kit/speak';
import { useOnce } from '@renderer/kit/useOnce';
import { useOnNew } from '@renderer/kit/useOnNew';
import { callChannel, type Input } from '@renderer/store/callChannel';
import { takeResult, useJob, useJobResult, useJobs, waitingJob } from '@renderer/store/jobs';
import { windowStore } from '@renderer/store/stores';
import { useWindow } from '@renderer/store/useWindow';
import type { AskedSize } from '@shared/ai/costs';
import type { AiQuestion } from '@shared/ai/question';
import type { JobView } from '@shared/jobs/job';
import type { JobResult } from '@shared/jobs/kinds';
import { useState } from 'react';
import { useAiServices } from './openAiServices';

/** The same question once more: that costs once more, too. */
export interface Again {
  size: AskedSize;
  ask: () => Promise<void>;
  disabled?: boolean;
}

/** What came of a question to an AI service. */
export interface AskedAi<Answer = unknown> {
  /** From the press on until there is an answer: asking again has to wait. */
  isBusy: boolean;
  /** The service is writing. */
  running: JobView | undefined;
  /** Waits until it is kept or discarded, or the answer to the same question takes its place. */
  answer: Answer | undefined;
  /** Why there is none, as a sentence that says what to do. */
  failure: string | undefined;
  discard: () => Promise<void>;
  /** Left out where nobody knows which question it was. */
  again?: Again;
}

interface OpenQuestion<Kind extends AiQuestion> extends AskedAi<JobResult<Kind>> {
  /** What the game master types for it. It outlives the page, and every failure. */
  words: string;
  type: (words: string) => void;
  ask: (...input: Input<Kind>) => Promise<void>;
}

const useWords = windowStore<Record<string, string>>(() => ({}));

/**
 * Puts a question, and hears what comes of it. Screens mostly want `useAsking`, which also knows the price and
 * how to try again. `key` is the one that the handler gives the job.
 */
export function useQuestion<Kind extends AiQuestion>(kind: Kind, key = ''): OpenQuestion<Kind> {
  const campaign = useWindow((s) => s.info?.folder);
  const place = `${campaign}|${kind}|${key}`;
  const words = useWords((all) => all[place] ?? '');
  // A page that turns to somebody else keeps what it was told about the one before to itself.
  const [refusal, setRefusal] = useState<{ place: string; text: string }>();
  const job = useJob(kind, key);
  const answer = useJobResult(kind, key);
  const [ask, isStarting] = useOnce(async (...input: Input<Kind>) => {
    setRefusal(undefined);
    await callChannel(kind, ...input).catch(({ message }: Error) =>
      setRefusal({ place, text: message }),
    );
  });
  // Whoever was missing has been chosen meanwhile.
  useOnNew(
    useAiServices((s) => s.part),
    () => setRefusal(undefined),
  );
  useOnNew(answer, (before) => {
    if (answer && answer !== before) speak('The AI has answered');
  });
  const running = job?.state === 'running' ? job : undefined;
  return {
    words,
    type: (words) => useWords.setState({ [place]: words }),
    ask,
    isBusy: isStarting || running !== undefined,
    running,
    answer,
    failure:
      refusal?.place === place ? refusal.text : job?.state === 'failed' ? job.text : undefined,
    discard: async () => {
      const waiting = waitingJob(useJobs.getState(), kind, key);
      if (waiting) await takeResult(waiting.id);
    },
  };
}
