import { Button } from '@renderer/kit/buttons/Button';
import { useOnce } from '@renderer/kit/useOnce';
import { stopJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import type { AiAnswer } from '@shared/ai/answer';
import type { AiKind } from '@shared/ai/services';
import { type AskedSize, costOf, kindOfSize, shortCost } from '@shared/ai/usualSizes';
import type { ReactNode } from 'react';
import { ByAi, WebAddressWarning } from './AiAnswer';
import { openAiServices } from './openAiServices';
import type { AskedAi } from './useAsking';

/** The same question once more: that costs once more, too. */
export interface Again {
  size: AskedSize;
  ask: () => Promise<void>;
  disabled?: boolean;
}

interface Use<Answer> {
  label: string;
  /** Keeps the answer. `undefined`, as `act` answers after a failure, leaves the suggestion there. */
  use: (answer: Answer) => Promise<unknown>;
  disabled?: boolean;
}

interface AiSuggestionProps<Answer> {
  asking: AskedAi<Answer>;
  /** What it shows of the answer. Left out: its text. */
  children?: (answer: Answer) => ReactNode;
  /** What can be done with the answer, the likeliest first. */
  uses: Use<Answer>[];
  again?: Again;
}

/** What comes of a question: the wait, which can be ended, then the suggestion, or why there is none. */
export function AiSuggestion<Answer extends AiAnswer<object>>({
  asking,
  children,
  uses,
  again,
}: AiSuggestionProps<Answer>) {
  const { answer, discard } = asking;
  const [use, isUsing] = useOnce(async (step: Use<Answer>['use']) => {
    if (answer && (await step(answer)) !== undefined) await discard();
  });
  return (
    <>
      <AiWait asking={asking} again={answer ? undefined : again} />
      {answer && (
        <section className="ai-suggestion" aria-label="AI suggestion">
          <ByAi source={answer.source} />
          <WebAddressWarning of={answer} />
          {children
            ? children(answer)
            : 'text' in answer && <p className="ai-text">{String(answer.text)}</p>}
          <div className="btn-row">
            {uses.map(({ label, use: step, disabled }) => (
              <Button key={label} disabled={isUsing || disabled} onClick={() => void use(step)}>
                {label}
              </Button>
            ))}
            {again && <TryAgain isBusy={asking.isBusy} {...again} />}
            <Button look="link" disabled={isUsing} onClick={() => void discard()}>
              Discard
            </Button>
          </div>
        </section>
      )}
    </>
  );
}

/** Light passes through a violet slip while the service writes. After a failure it says what to do. */
export function AiWait({
  asking: { running, failure, isBusy },
  kind = 'text',
  again,
}: {
  asking: Pick<AskedAi, 'running' | 'failure' | 'isBusy'>;
  kind?: AiKind;
  /** Left out where a "Try again" stands beside it. */
  again?: Again;
}) {
  const asked = useAnswer('ai:asked', { kind });
  if (running) {
    return (
      <div className="by-ai is-waiting" role="status">
        <p>{running.text || running.title}…</p>
        <Button onClick={() => stopJob(running.id)}>Cancel</Button>
      </div>
    );
  }
  if (!failure) return null;
  return (
    <div className="problem" role="alert">
      {failure}
      <div className="btn-row">
        {again && <TryAgain isBusy={isBusy} {...again} />}
        <Button look="link" onClick={() => openAiServices(kind)}>
          {asked ? 'Choose another AI…' : 'Choose one…'}
        </Button>
      </div>
    </div>
  );
}

export function TryAgain({ size, ask, isBusy, disabled }: Again & { isBusy: boolean }) {
  const asked = useAnswer('ai:asked', { kind: kindOfSize(size) });
  return (
    <Button disabled={isBusy || disabled} onClick={() => void ask()}>
      Try again
      {asked && (
        <span className="price">
          {shortCost(costOf(asked.price.value, size), asked.price.local)}
        </span>
      )}
    </Button>
  );
}
