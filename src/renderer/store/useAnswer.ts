import type { RequestName } from '@shared/requests';
import { useEffect, useState } from 'react';
import type { Answered, Input } from './callChannel';
import { keepIfEqual } from './keepIfEqual';
import { useBoard } from './useBoard';

/** What the core answers, asked anew after every change; null until it has. Failures are shown. */
export function useAnswer<Name extends RequestName>(
  channel: Name,
  ...input: Input<Name>
): Answered<Name> | null {
  const rev = useBoard((s) => s.rev);
  const [answer, setAnswer] = useState<Answered<Name> | null>(null);
  const question = JSON.stringify(input);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each refresh of the window moves `rev`
  useEffect(() => {
    let isCurrent = true;
    const { query } = useBoard.getState();
    void query(channel, ...input).then((value) => {
      if (isCurrent && value !== undefined) setAnswer((shown) => keepIfEqual(shown, value));
    });
    return () => {
      isCurrent = false;
    };
  }, [channel, question, rev]);
  return answer;
}
