import { CardPicture, CardTypeIcon } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { EntityView } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { shownType } from '@shared/store/cardTypes';
import type { CSSProperties } from 'react';
import { fitTexts } from '../content/cardSize';
import { cardTexts } from '../content/cardTexts';
import { useHasContent } from '../paint/useHasContent';
import { useCanvas } from '../useCanvas';
import type { CardData, CardMark, CardNode as Shown } from './boardNodes';
import { memoNode } from './memoNode';
import { FarPin, Pin } from './Pin';
import { ResizeGrips } from './ResizeGrips';

/** A card on the canvas. Far from the view it is an empty box: the painter draws it there. */
export const CardNode = memoNode<Shown>(function CardNode({
  id,
  data,
  selected,
  width = 0,
  height = 0,
}) {
  const hasContent = useHasContent(id);
  const isResolved = data.entity.status === 'resolved';
  return (
    <>
      {hasContent && (
        <CardFace id={id} data={data} isSelected={selected} width={width} height={height} />
      )}
      {hasContent && data.nest && <FoldButton itemId={id} nest={data.nest} colour={data.colour} />}
      {hasContent && <Pin isResolved={isResolved} />}
      {!hasContent && selected && <FarPin isResolved={isResolved} />}
      {selected && <ResizeGrips of={{ id, width, height }} minWidth={110} minHeight={44} />}
    </>
  );
});

interface CardFaceProps {
  id: string;
  data: CardData;
  isSelected: boolean;
  width: number;
  height: number;
}

function CardFace({ id, data, isSelected, width, height }: CardFaceProps) {
  const { entity, form, marks } = data;
  const isDimmed = useCanvas((s) => s.dimmed.has(id));
  const isMatch = useCanvas((s) => s.matches.has(id));
  const isLit = useCanvas((s) => s.lit === id);
  const isResolved = entity.status === 'resolved';
  const type = shownType(entity);
  const className = [
    form === 'name' ? 'card card-name-only' : `card card-${form}`,
    isResolved && 'card-resolved',
    isSelected && 'is-selected',
    isDimmed && 'is-dimmed',
    isMatch && 'is-match',
    isLit && 'is-found',
    entity.hidden && 'is-hidden',
  ]
    .filter(Boolean)
    .join(' ');
  return (
    <article
      className={className}
      style={isResolved ? undefined : paper(data)}
      title="Double-click to open the sheet; right-click for more"
    >
      <span className="card-flag">
        <CardTypeIcon type={type} />
        {form !== 'name' && TYPE_LABELS[type].toUpperCase()}
        {form !== 'name' && <CardState card={entity} />}
      </span>
      {form === 'name' ? (
        <h3 className="card-name">{entity.name}</h3>
      ) : (
        <div className="card-body">
          {form === 'full' && <CardPicture card={entity} width={256} className="card-pic" />}
          <h3 className="card-name">{entity.name}</h3>
          {form === 'full' && <CardTexts card={entity} width={width} height={height} />}
        </div>
      )}
      {marks.length > 0 && <ActMarks marks={marks} />}
    </article>
  );
}

function CardState({ card }: { card: EntityView }) {
  const states = [card.status === 'resolved' && 'Resolved', card.hidden && 'Hidden'];
  const shown = states.filter(Boolean).join(' · ');
  return shown && <span className="card-state">{shown}</span>;
}

interface CardTextsProps {
  card: EntityView;
  width: number;
  height: number;
}

/** As many whole lines as the card has room for. */
function CardTexts({ card, width, height }: CardTextsProps) {
  const { sub: lines, meta } = fitTexts(card, width, height);
  const isCut = lines !== 'whole';
  return (
    <>
      {lines !== 0 && (
        <p
          className={isCut ? 'card-sub is-cut' : 'card-sub'}
          style={isCut ? { WebkitLineClamp: lines } : undefined}
        >
          {cardTexts(card).sub}
        </p>
      )}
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

interface FoldButtonProps {
  itemId: string;
  nest: NonNullable<CardData['nest']>;
  colour: string;
}

function FoldButton({ itemId, nest: { count, folded }, colour }: FoldButtonProps) {
  return (
    <button
      type="button"
      className="nest-btn nodrag"
      style={{ '--tc': colour } as CSSProperties}
      title={folded ? `Show the ${counted(count, 'card')} inside` : 'Fold: hide the cards inside'}
      aria-expanded={!folded}
      onClick={(event) => {
        event.stopPropagation();
        void act('item:fold', { itemId, folded: !folded });
      }}
      onDoubleClick={(event) => event.stopPropagation()} // the card would open its sheet
    >
      {folded ? '▸' : '▾'} {count}
    </button>
  );
}

const paper = ({ colour, tints }: CardData): CSSProperties =>
  ({ '--tc': colour, background: storylineTint(tints) }) as CSSProperties;

/** The paper of a card in the colours of its storylines, in slanting bands. */
function storylineTint(colours: readonly string[]): string | undefined {
  if (colours.length === 0) return undefined;
  const share = 100 / colours.length;
  const bands = colours.map(
    (colour, at) =>
      `color-mix(in srgb, ${colour} 17%, transparent) ${at * share}% ${(at + 1) * share}%`,
  );
  return `linear-gradient(135deg, ${bands.join(', ')}), var(--paper-card)`;
}
