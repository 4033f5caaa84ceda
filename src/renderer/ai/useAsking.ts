import { useOnce } from '@renderer/kit/useOnce';
import type { Input } from '@renderer/store/callChannel';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import type { AskedSize } from '@shared/ai/costs';
import type { AiQuestion } from '@shared/ai/question';
import type { JobResult } from '@shared/jobs/kinds';
import { type Again, type AskedAi, useQuestion } from './useQuestion';

interface ToAsk<Kind extends AiQuestion> {
  /** What it is about, such as a card: the key that its handler gives the job. */
  key?: string;
  /** What is asked. `words` are those that the game master typed for it. */
  input: (words: string) => Input<Kind>[0];
  /** Something is missing, such as a tick. */
  disabled?: boolean;
  /** It stands in a form, and asks about what is typed there: that isn't stored first. */
  isInForm?: boolean;
}

/** A question that can be put, and what came of it. */
export interface Asking<Answer = unknown> extends AskedAi<Answer> {
  /** What the game master types for it. */
  words: string;
  type: (words: string) => void;
  /** Stores what is being typed, since the service is told what is stored, and asks. */
  ask: () => Promise<void>;
  cannotAsk: boolean;
  /** For the price beside the button. */
  size: AskedSize;
  again: Again;
}

/**
 * All that a screen needs to ask an AI service. The other files of this folder show what it answers: the button
 * with its price, the wait, the suggestion. `questions` is the table that declares the question. An example
 * stands above `askAi`, in `src/main/ai/askAi.ts`.
 */
export function useAsking<Kind extends AiQuestion>(
  questions: Readonly<Record<Kind, { size: AskedSize }>>,
  kind: Kind,
  { key, input, disabled = false, isInForm = false }: ToAsk<Kind>,
): Asking<JobResult<Kind>> {
  const question = useQuestion(kind, key);
  const [ask, isStarting] = useOnce(async () => {
    if (!isInForm && !(await saveTypedTexts())) return;
    await question.ask(...([input(question.words)] as Input<Kind>));
  });
  const { size } = questions[kind];
  const isBusy = isStarting || question.isBusy;
  const cannotAsk = isBusy || disabled;
  return { ...question, ask, isBusy, cannotAsk, size, again: { size, ask, disabled: cannotAsk } };
}
