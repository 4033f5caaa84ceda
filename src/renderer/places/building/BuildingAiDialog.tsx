import { AiWait } from '@renderer/ai/AiSuggestion';
import { AskReceipt } from '@renderer/ai/AskReceipt';
import { useAsking } from '@renderer/ai/useAsking';
import { WishField } from '@renderer/ai/WishField';
import { Button, Dialog, DialogFoot } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import type { EntityView } from '@shared/cards/cards';
import { placesAiRequests } from '@shared/places/aiRequests';
import { KIND_LABELS, readBuilding } from '@shared/places/building';
import { Sparkles } from 'lucide-react';
import { BuildingDraftReview } from './BuildingDraftReview';

interface BuildingAiDialogProps {
  buildingId: string;
  onClose: () => void;
}

/** Has an AI service write a whole building, of which the game master keeps some parts. */
export function BuildingAiDialog({ buildingId, onClose }: BuildingAiDialogProps) {
  const sheet = useAnswer('sheet:view', { entityId: buildingId });
  return sheet ? <FillBuilding card={sheet.entity} onClose={onClose} /> : null;
}

function FillBuilding({ card, onClose }: { card: EntityView; onClose: () => void }) {
  const asking = useAsking(placesAiRequests, 'ai:building', {
    key: card.id,
    input: (words) => ({ buildingId: card.id, ask: words }),
  });
  const title = `Fill with AI: ${card.name}`;
  if (asking.answer) {
    return (
      <Dialog open wide kind="fill-review" title={title} busy={asking.isBusy} onClose={onClose}>
        <BuildingDraftReview card={card} asking={asking} onClose={onClose} />
      </Dialog>
    );
  }
  const kind = KIND_LABELS[readBuilding(card.attributes).kind].toLowerCase();
  return (
    <Dialog open kind="fill-blanks" title={title} busy={asking.isBusy} onClose={onClose}>
      <p className="hint">
        The AI writes the whole {kind} in one go: a description, how it got its name, floors with a
        rough plan, the keeper and guests with rumours, secrets and clues that lead to your cards,
        rooms, and goods at 5e prices.
      </p>
      <WishField
        asking={asking}
        placeholder="A smugglers’ den behind a respectable front; grim but with jokes…"
      />
      <AskReceipt what="this card with your notes, and other cards in short" size={asking.size} />
      <AiWait asking={asking} />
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
