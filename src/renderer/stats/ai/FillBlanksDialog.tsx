import { AiWait } from '@renderer/ai/AiSuggestion';
import { AskReceipt } from '@renderer/ai/AskReceipt';
import { useAsking } from '@renderer/ai/useAsking';
import { WishField } from '@renderer/ai/WishField';
import { Button, CheckBox, Dialog, DialogFoot } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { counted } from '@shared/basics/counted';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import { statsAiRequests } from '@shared/stats/aiRequests';
import { fillableFields } from '@shared/stats/cardFields';
import { lacksNumbers } from '@shared/stats/statBlocks';
import { Sparkles } from 'lucide-react';
import { useState } from 'react';
import { FillReview } from './FillReview';

interface FillBlanksDialogProps {
  entityId: string;
  onClose: () => void;
}

/** Has an AI service suggest texts for a card's empty fields, of which the game master keeps some. */
export function FillBlanksDialog({ entityId, onClose }: FillBlanksDialogProps) {
  const sheet = useAnswer('sheet:view', { entityId });
  return sheet ? <FillBlanks sheet={sheet} onClose={onClose} /> : null;
}

const NUMBERS = 'statblock';

function FillBlanks({ sheet, onClose }: { sheet: SheetView; onClose: () => void }) {
  const { entity: card } = sheet;
  const [unticked, setUnticked] = useState<readonly string[]>([]);
  const blanks = fillableFields(card.type).filter(
    ({ key }) => !textOf(card.attributes, key).trim(),
  );
  const offers = [
    ...blanks.map(({ key, label }) => ({ key, label })),
    ...(lacksNumbers(card)
      ? [{ key: NUMBERS, label: 'A stat block (from a creature in the rules)' }]
      : []),
  ];
  const ticked = offers.map(({ key }) => key).filter((key) => !unticked.includes(key));
  const asking = useAsking(statsAiRequests, 'ai:fill', {
    key: card.id,
    input: (words) => ({
      entityId: card.id,
      keys: ticked.filter((key) => key !== NUMBERS),
      ask: words,
      statblock: ticked.includes(NUMBERS),
    }),
    disabled: ticked.length === 0,
  });
  const title = `Fill blanks: ${card.name}`;

  if (asking.answer) {
    return (
      <Dialog open wide kind="fill-review" title={title} busy={asking.isBusy} onClose={onClose}>
        <FillReview card={card} asking={asking} onClose={onClose} />
      </Dialog>
    );
  }
  return (
    <Dialog open kind="fill-blanks" title={title} busy={asking.isBusy} onClose={onClose}>
      {offers.length === 0 ? (
        <p>Every field on this card is filled. Empty a field to have the AI suggest it.</p>
      ) : (
        <>
          <fieldset className="blank-fields">
            <legend className="field-label">Empty fields</legend>
            {offers.map(({ key, label }) => (
              <CheckBox
                key={key}
                checked={!unticked.includes(key)}
                onChange={(isTicked) =>
                  setUnticked(isTicked ? unticked.filter((one) => one !== key) : [...unticked, key])
                }
              >
                {label}
              </CheckBox>
            ))}
          </fieldset>
          <WishField
            asking={asking}
            placeholder="Make her secretly kind; keep it grim; she is a halfling…"
          />
          <AskReceipt what={whatGoesAlong(sheet)} size={asking.size} />
          <AiWait asking={asking} />
        </>
      )}
      <DialogFoot left={<span className="hint">You choose what to keep.</span>}>
        <Button onClick={onClose}>Cancel</Button>
        <Button
          look="main"
          icon={Sparkles}
          disabled={asking.cannotAsk}
          onClick={() => void asking.ask()}
        >
          {asking.isBusy ? 'Thinking…' : 'Suggest'}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

/** "this card, its 7 links, 2 storylines and your notes on it" */
function whatGoesAlong({ entity, connections }: SheetView): string {
  const parts = [
    'this card',
    connections.length > 0 && `its ${counted(connections.length, 'link')}`,
    entity.storylineIds.length > 0 && counted(entity.storylineIds.length, 'storyline'),
    textOf(entity.attributes, 'notes').trim() && 'your notes on it',
  ].filter((part) => typeof part === 'string' && part !== '');
  const last = parts.pop();
  return parts.length > 0 ? `${parts.join(', ')} and ${last}` : `${last}`;
}
