import { ByAi } from '@renderer/ai/ByAi';
import { ReviewFoot } from '@renderer/ai/ReviewFoot';
import type { Asking } from '@renderer/ai/useAsking';
import { CardPicture, useOnce, WebAddressWarning } from '@renderer/kit';
import { act, say } from '@renderer/store/useWindow';
import type { AiAnswer } from '@shared/ai/question';
import { counted } from '@shared/basics/counted';
import type { EntityView } from '@shared/cards/cards';
import type { FilledBlanks } from '@shared/stats/aiRequests';
import { fillableFields } from '@shared/stats/cardFields';
import { KeptField } from './KeptField';
import { useReview } from './useReview';

interface FillReviewProps {
  card: EntityView;
  asking: Asking<AiAnswer<FilledBlanks>>;
  onClose: () => void;
}

const NUMBERS = 'statblock';

/** The suggested texts, to tick and to change before any of them stands on the card. */
export function FillReview({ card, asking, onClose }: FillReviewProps) {
  const answer = asking.answer!;
  const { fields, srd, source } = answer;
  const { texts, isKept, tick, type } = useReview(answer);
  const suggested = { ...fields, ...texts };
  const kept = Object.entries(suggested).filter(([key, text]) => isKept(key) && text.trim());
  const base = srd && isKept(NUMBERS) ? srd : null;
  const amount = kept.length + (base ? 1 : 0);
  const [use, isUsing] = useOnce(async () => {
    const written = await act('card:applyFill', {
      entityId: card.id,
      fields: Object.fromEntries(kept),
      source,
      srdKey: base?.key ?? null,
    });
    if (!written) return;
    say(`Filled ${counted(written.length, 'field')} on ${card.name}.`);
    onClose();
    await asking.discard();
  });

  const known = new Map(fillableFields(card.type).map((field) => [field.key, field.label]));
  const isEmpty = Object.keys(fields).length === 0 && !srd;
  return (
    <>
      <ByAi
        source={source}
        picture={<CardPicture card={card} width={128} className="ai-portrait" />}
      >
        {isEmpty
          ? 'The AI had no suggestions. Try again, or add a hint.'
          : 'Tick what you keep, and change any word. The card is still as it was.'}
      </ByAi>
      <WebAddressWarning of={answer} />
      <div className="kept-fields">
        {Object.entries(suggested).map(([key, text]) => (
          <KeptField
            key={key}
            label={known.get(key) ?? key}
            isKept={isKept(key)}
            onTick={(isKept) => tick(key, isKept)}
            text={text}
            onText={(text) => type(key, text)}
          />
        ))}
        {srd && (
          <KeptField
            label="Stat block"
            isKept={isKept(NUMBERS)}
            onTick={(isKept) => tick(NUMBERS, isKept)}
          >
            <p>
              {srd.name} from the rules (CR {srd.cr}), with all actions. Edit it freely afterwards.
            </p>
          </KeptField>
        )}
      </div>
      <ReviewFoot
        asking={asking}
        label={amount === 0 ? 'Use selected' : `Use ${amount} selected`}
        canUse={amount > 0}
        isUsing={isUsing}
        onUse={use}
      />
    </>
  );
}
