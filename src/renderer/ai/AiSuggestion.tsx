import { WebAddressWarning } from '@renderer/kit';
import { Button } from '@renderer/kit/buttons/Button';
import { useOnce } from '@renderer/kit/useOnce';
import { stopJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import type { AiAnswer } from '@shared/ai/question';
import type { AiKind } from '@shared/ai/services';
import type { ReactNode } from 'react';
import { ByAi } from './ByAi';
import { openAiServices } from './openAiServices';
import { useCost } from './useCost';
import type { Again, AskedAi } from './useQuestion';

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
}

/** What comes of a question: the wait, which can be ended, then the suggestion, or why there is none. */
export function AiSuggestion<Answer extends AiAnswer<object>>({
  asking,
  children,
  uses,
}: AiSuggestionProps<Answer>) {
  const { answer, again, discard } = asking;
  const [use, isUsing] = useOnce(async (step: Use<Answer>['use']) => {
    if (answer && (await step(answer)) !== undefined) await discard();
  });
  return (
    <>
      <AiWait asking={asking} />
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
            {again && <TryAgain {...again} />}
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
  asking,
  kind = 'text',
  again = asking.answer ? undefined : asking.again,
}: {
  asking: AskedAi;
  kind?: AiKind;
  /** Left out: as the question has it, unless it stands beside an answer already. */
  again?: Again;
}) {
  const { running, failure } = asking;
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
        {again && <TryAgain {...again} />}
        <Button look="link" onClick={() => openAiServices(kind)}>
          {asked ? 'AI services…' : 'Choose one…'}
        </Button>
      </div>
    </div>
  );
}

export function TryAgain({ size, ask, disabled }: Again) {
  const cost = useCost(size);
  return (
    <Button disabled={disabled} onClick={() => void ask()}>
      Try again
      {cost && <span className="price">{cost}</span>}
    </Button>
  );
}
