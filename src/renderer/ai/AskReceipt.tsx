import { Button } from '@renderer/kit/buttons/Button';
import { useAnswer } from '@renderer/store/useAnswer';
import { type AskedSize, aboutCost, costOf, kindOfSize } from '@shared/ai/costs';
import { openAiServices } from './openAiServices';
import { useCost } from './useCost';

interface AskReceiptProps {
  /** What goes along: "this card, its 7 links and your notes on it". */
  what: string;
  size: AskedSize;
}

/**
 * Who gets a question, what goes along and about what it costs: it stands in every dialog that asks an
 * AI, above the button that sends. Without a service it leads to the choice of one.
 */
export function AskReceipt({ what, size }: AskReceiptProps) {
  const kind = kindOfSize(size);
  const asked = useAnswer('ai:asked', { kind });
  if (asked === undefined) return null;
  if (!asked) {
    return (
      <p className="receipt">
        No AI is chosen yet.{' '}
        <Button look="link" onClick={() => openAiServices(kind)}>
          Choose one…
        </Button>
      </p>
    );
  }
  const cost = aboutCost(costOf(asked.price.value, size), asked.rates, asked.price.local);
  return (
    <div className="receipt">
      <p>
        <b>Sent to</b> {asked.name}{' '}
        <Button look="link" onClick={() => openAiServices(kind)}>
          Choose another…
        </Button>
      </p>
      <p>
        <b>What</b> {what}
      </p>
      <p>
        <b>Cost</b>{' '}
        <strong>{size === 'picture' ? cost.main.replace('about ', '') : cost.main}</strong>
        {cost.others}
      </p>
    </div>
  );
}

/** The same in one line beside a button, for the table: "Anthropic Claude · under US$0.01". */
export function AskLine({ size }: { size: AskedSize }) {
  const kind = kindOfSize(size);
  const asked = useAnswer('ai:asked', { kind });
  const cost = useCost(size);
  if (asked === undefined) return null;
  return (
    <Button
      look="link"
      className="ask-line"
      title="Choose who is asked"
      onClick={() => openAiServices(kind)}
    >
      {asked ? `${asked.name} · ${cost}` : 'Choose an AI…'}
    </Button>
  );
}
