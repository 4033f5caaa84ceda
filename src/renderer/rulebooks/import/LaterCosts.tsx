import { useAnswer } from '@renderer/store/useAnswer';
import { costOf, FILLED_CARD } from '@shared/ai/costs';
import type { AiAskedView } from '@shared/ai/requests';
import { costWords, unitOf } from '@shared/rulebooks/readCosts';
import { costToRead } from './planCosts';

interface LaterCostsProps {
  /** How many creatures and items a book has. */
  count: number;
  /** The AI that would fill their blanks. */
  asked: AiAskedView | null;
}

/** The import draws and fills nothing. Whoever makes cards of a whole book knows beforehand what that costs. */
export function LaterCosts({ count, asked }: LaterCostsProps) {
  const image = useAnswer('ai:asked', { kind: 'image' }) ?? null;
  const pictures = image && picturesCost(count, image);
  const { sent, received } = FILLED_CARD;
  const size = { sent: sent * count, received: received * count };
  const filled = asked && unitOf(asked.price) === 'usd' && costToRead(size, asked).main;
  const costs = [pictures && `pictures ${pictures}`, filled && `filled blanks ${filled}`];
  const told = costs.filter(Boolean).join(', ');
  return told && <p className="hint">Later, for a card of each creature and item: {told}.</p>;
}

function picturesCost(count: number, { price }: AiAskedView): string | null {
  const each = price.local ? 0 : costOf(price.value, 'picture');
  return each === null ? null : costWords([0.9 * each * count, 1.15 * each * count], 'usd').main;
}
