import { ByAi } from '@renderer/ai/ByAi';
import { ReviewFoot } from '@renderer/ai/ReviewFoot';
import type { Asking } from '@renderer/ai/useAsking';
import { useOnce, WebAddressWarning } from '@renderer/kit';
import { KeptField } from '@renderer/stats/ai/KeptField';
import { useReview } from '@renderer/stats/ai/useReview';
import { updateFromNewest } from '@renderer/store/editCard';
import { say } from '@renderer/store/useWindow';
import type { AiAnswer } from '@shared/ai/question';
import { type EntityView, textOf } from '@shared/cards/cards';
import {
  buildingAttrs,
  byScore,
  ROOM_STATUS_LABELS,
  readBuilding,
  SECRET_KIND_LABELS,
} from '@shared/places/building';
import {
  type BuildingDraft,
  DRAFT_PARTS,
  type DraftPart,
  layOver,
} from '@shared/places/buildingDraft';
import { formatPrice } from '@shared/places/prices';

interface BuildingDraftReviewProps {
  card: EntityView;
  asking: Asking<AiAnswer<BuildingDraft>>;
  onClose: () => void;
}

const TEXTS = { description: 'Description', history: 'History' } as const;
type TextPart = keyof typeof TEXTS;

/** What was written for a building, part by part. */
export function BuildingDraftReview({ card, asking, onClose }: BuildingDraftReviewProps) {
  const draft = asking.answer!;
  const { floors, patrons, secrets, rooms, stock, source } = draft;
  const { texts, isKept, tick, type } = useReview(draft);
  const textIn = (part: TextPart) => texts[part] ?? draft[part];

  const [use, isUsing] = useOnce(async () => {
    const kept = await updateFromNewest(card.id, ({ attributes }) => {
      const written = (Object.keys(TEXTS) as TextPart[]).filter(
        (part) => isKept(part) && textIn(part).trim(),
      );
      const each = (value: (part: TextPart) => string) =>
        Object.fromEntries(written.map((part) => [part, value(part)]));
      return {
        attributes: {
          ...buildingAttrs(layOver(readBuilding(attributes), draft, isKept)),
          ...each((part) => textIn(part).trim()),
          ai_filled: { ...Object(attributes.ai_filled), ...each(() => source) },
        },
      };
    });
    if (kept === undefined) return;
    say(`Filled ${card.name} with AI suggestions.`);
    onClose();
    await asking.discard();
  });

  const written: Record<DraftPart, string | readonly unknown[]> = {
    ...draft,
    people: [...patrons, ...secrets],
  };
  const offered = DRAFT_PARTS.filter((part) => written[part].length > 0);
  const part = (key: DraftPart) => ({
    isKept: isKept(key),
    onTick: (isKept: boolean) => tick(key, isKept),
  });
  const floorNames = floors.map(({ name, layout }) => (layout ? `${name} (layout)` : name));
  const roomWords = rooms.map(({ no, name, price, status }) =>
    [no, name, formatPrice(price), `(${ROOM_STATUS_LABELS[status].toLowerCase()})`]
      .filter(Boolean)
      .join(' '),
  );
  const goods = stock.map(({ name, price }) => `${name} ${formatPrice(price)}`);
  return (
    <>
      <ByAi source={source}>
        Tick what you keep. People, rooms and goods come to those that are there.
      </ByAi>
      <WebAddressWarning of={draft} />
      <div className="kept-fields">
        {(Object.keys(TEXTS) as TextPart[])
          .filter((key) => offered.includes(key))
          .map((key) => (
            <KeptField
              key={key}
              label={TEXTS[key]}
              {...part(key)}
              text={textIn(key)}
              onText={(text) => type(key, text)}
            >
              {textOf(card.attributes, key).trim() && (
                <span className="hint">
                  Takes the place of: {textOf(card.attributes, key).trim().slice(0, 160)}
                </span>
              )}
            </KeptField>
          ))}
        <KeptField label={`Floors and layout (${floors.length})`} {...part('floors')}>
          <p>{floorNames.join(', ')}</p>
        </KeptField>
        {offered.includes('people') && (
          <KeptField
            label={
              secrets.length > 0
                ? `People (${patrons.length}) and secrets (${secrets.length})`
                : `People (${patrons.length})`
            }
            {...part('people')}
          >
            <ul className="drafted-people">
              {patrons.map(({ id, name, role, keeper }) => (
                <li key={id}>
                  <b>{name}</b>
                  {keeper && ' (keeper)'}
                  {role && ` · ${role}`}
                  {secrets
                    .filter(({ patronId }) => patronId === id)
                    .sort(byScore)
                    .map(({ id, score, kind, text }) => (
                      <span key={id}>
                        {score} · {SECRET_KIND_LABELS[kind]}: {text}
                      </span>
                    ))}
                </li>
              ))}
            </ul>
          </KeptField>
        )}
        {offered.includes('rooms') && (
          <KeptField label={`Rooms (${rooms.length})`} {...part('rooms')}>
            <p>{roomWords.join('; ')}</p>
          </KeptField>
        )}
        {offered.includes('stock') && (
          <KeptField label={`Stock (${stock.length})`} {...part('stock')}>
            <p>{goods.join('; ')}</p>
          </KeptField>
        )}
      </div>
      <ReviewFoot
        asking={asking}
        label="Keep selected"
        canUse={offered.some(isKept)}
        isUsing={isUsing}
        onUse={use}
      />
    </>
  );
}
