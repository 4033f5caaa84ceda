import { useAnswer } from '@renderer/store/useAnswer';
import { type AskedSize, costOf, kindOfSize, shortCost } from '@shared/ai/costs';

/** What a question costs with the service that is chosen: "under US$0.01". Undefined while none is. */
export function useCost(size: AskedSize): string | undefined {
  const asked = useAnswer('ai:asked', { kind: kindOfSize(size) });
  return asked ? shortCost(costOf(asked.price.value, size), asked.price.local) : undefined;
}
