import { CardTypeIcon } from '@renderer/kit';
import { assetUrl } from '@renderer/shell/assetUrl';
import type { EntityView } from '@shared/board/cards';
import { TYPE_LABELS } from '@shared/board/typeLooks';
import { isEncounterCard } from '@shared/store/cardTypes';
import type { NodeProps } from '@xyflow/react';
import { type CSSProperties, memo, useCallback, useSyncExternalStore } from 'react';
import type { CardData, CardMark, CardNode as Shown } from './boardNodes';
import { cardTexts } from './cardTexts';
import { useCanvasStore } from './useCanvas';

/** A card on the canvas. Far from the view it is an empty box: the painter draws it there. */
export const CardNode = memo(function CardNode({ id, data, selected }: NodeProps<Shown>) {
  const hasContent = useHasContent(id);
  return hasContent && <CardFace data={data} isSelected={selected} />;
});

function CardFace({ data, isSelected }: { data: CardData; isSelected: boolean }) {
  const { entity, form, marks } = data;
  const isResolved = entity.status === 'resolved';
  const encounter = isEncounterCard(entity);
  const { picture } = cardTexts(entity);
  const className = [
    form === 'name' ? 'card card-name-only' : `card card-${form}`,
    isResolved && 'card-resolved',
    isSelected && 'is-selected',
    data.dimmed && 'is-dimmed',
    data.match && 'is-match',
    entity.hidden && 'is-hidden',
  ]
    .filter(Boolean)
    .join(' ');
  return (
    <article className={className} style={isResolved ? undefined : paper(data)}>
      <span className="card-flag">
        <CardTypeIcon type={entity.type} encounter={encounter} />
        {form !== 'name' && TYPE_LABELS[encounter ? 'ENCOUNTER' : entity.type].toUpperCase()}
      </span>
      {form === 'name' ? (
        <h3 className="card-name">{entity.name}</h3>
      ) : (
        <>
          <CardState card={entity} />
          <div className="card-body">
            {form === 'full' && picture && (
              <img className="card-pic" src={assetUrl(picture, 256)} alt="" draggable={false} />
            )}
            <h3 className="card-name">{entity.name}</h3>
            {form === 'full' && <CardTexts card={entity} />}
          </div>
        </>
      )}
      {marks.length > 0 && <ActMarks marks={marks} />}
    </article>
  );
}

function CardState({ card }: { card: EntityView }) {
  const states = [card.status === 'resolved' && 'Resolved', card.hidden && 'Hidden'].filter(
    Boolean,
  );
  return states.length > 0 && <span className="card-state">{states.join(' · ')}</span>;
}

function CardTexts({ card }: { card: EntityView }) {
  const { sub, meta } = cardTexts(card);
  return (
    <>
      {sub && <p className="card-sub">{sub}</p>}
      {meta.map((text) => (
        <p key={text} className="card-meta">
          {text}
        </p>
      ))}
    </>
  );
}

function ActMarks({ marks }: { marks: CardMark[] }) {
  return (
    <div className="card-marks">
      {marks.map(({ key, numeral, colour, title }) => (
        <span
          key={key}
          className="act-mark"
          style={{ '--sc': colour } as CSSProperties}
          title={title}
        >
          {numeral}
        </span>
      ))}
    </div>
  );
}

const paper = ({ colour, tints }: CardData): CSSProperties =>
  ({ '--tc': colour, background: storylineTint(tints) }) as CSSProperties;

/** The paper of a card in the colours of its storylines, in slanting bands. */
export function storylineTint(colours: readonly string[]): string | undefined {
  if (colours.length === 0) return undefined;
  const share = 100 / colours.length;
  const bands = colours.map(
    (colour, at) =>
      `color-mix(in srgb, ${colour} 17%, transparent) ${at * share}% ${(at + 1) * share}%`,
  );
  return `linear-gradient(135deg, ${bands.join(', ')}), var(--paper-card)`;
}

function useHasContent(id: string): boolean {
  const { near } = useCanvasStore().getState();
  return useSyncExternalStore(
    useCallback((onChange) => near.listen(id, onChange), [near, id]),
    () => near.has(id),
  );
}
