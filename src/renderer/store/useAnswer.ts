import type { RequestName } from '@shared/requests';
import { useCallback, useEffect, useRef, useSyncExternalStore } from 'react';
import type { Answered, Input } from './callChannel';
import { type Known, knownOf, NOTHING, showQuestion } from './questions';
import { say } from './useWindow';

/**
 * What the core answers, for the part that shows it; `undefined` until it is there. It is asked again
 * with every refresh of the window, once for all parts that show the same. A failure is shown in a
 * toast, and the last answer stays.
 */
export function useAnswer<Name extends RequestName>(
  channel: Name,
  ...input: Input<Name>
): Answered<Name> | undefined {
  const { answer, failure } = useAnswerOrFailure(channel, ...input);
  useEffect(() => {
    if (failure) say(failure, true);
  }, [failure]);
  return answer;
}

/** As `useAnswer`, for a part that has its own way to say that there is no answer. */
export function useAnswerOrFailure<Name extends RequestName>(
  channel: Name,
  ...[input]: Input<Name>
): { answer?: Answered<Name>; failure?: string } {
  const key = JSON.stringify([channel, input]);
  // A screen that is hidden for a while asks nothing, and comes back as it was.
  const last = useRef<{ key: string; known: Known }>(null);
  const lastKnown = () => (last.current?.key === key ? last.current.known : undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says all of them
  const subscribe = useCallback(
    (onChange: () => void) => showQuestion(key, { channel, input, before: lastKnown() }, onChange),
    [key],
  );
  const known = useSyncExternalStore(subscribe, () => knownOf(key) ?? lastKnown() ?? NOTHING);
  useEffect(() => {
    last.current = { key, known };
  }, [key, known]);
  return known as { answer?: Answered<Name>; failure?: string };
}

/** For a part that turns from one thing to another: what it showed last stays until the next is there. */
export function useLastAnswer<Answer>(answer: Answer | undefined): Answer | undefined {
  const last = useRef(answer);
  if (answer !== undefined) last.current = answer;
  return last.current;
}
