import { Badge, CardPicture, cardColour, IconButton, useTypeColour } from '@renderer/kit';
import type { EntityView } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { shownType } from '@shared/store/cardTypes';
import { X } from 'lucide-react';
import type { Box } from '../canvas/boxes';
import { placePopover } from '../canvas/placePopover';
import { peekTexts } from './peekTexts';

/** What a preview stands beside, in pixels from the top left of its canvas. */
export interface PeekAnchor {
  cardId: string;
  card: Box;
  /** It stays until it is closed. */
  isPinned: boolean;
}

const WIDTH = 280;
const HEIGHT = 380;
const MARGIN = 8;

interface CardPeekProps {
  card: EntityView;
  anchor: PeekAnchor;
  canvas: HTMLElement;
  onClose: () => void;
}

/** A card at a glance, beside the card on a small board. */
export function CardPeek({ card, anchor, canvas, onClose }: CardPeekProps) {
  const colourOf = useTypeColour();
  const { summary, location, text, tags } = peekTexts(card);
  const view = { w: canvas.clientWidth, h: canvas.clientHeight };
  const maxHeight = view.h - 2 * MARGIN;
  const size = { w: WIDTH, h: Math.min(HEIGHT, maxHeight) };
  const { x, y } = placePopover(anchor.card, anchor.card, size, view);
  return (
    <aside
      className={
        anchor.isPinned ? 'parchment-note card-peek is-pinned' : 'parchment-note card-peek'
      }
      aria-label={`${card.name}, preview`}
      style={{ left: x, top: y, width: WIDTH, maxHeight }}
    >
      {anchor.isPinned && <IconButton icon={X} label="Close the preview" onClick={onClose} />}
      <CardPicture card={card} width={512} />
      <Badge colour={cardColour(card, colourOf)}>{TYPE_LABELS[shownType(card)]}</Badge>
      <h2>{card.name}</h2>
      {summary && <p>{summary}</p>}
      {location && <p className="hint">Location: {location}</p>}
      {text && <p>{text}</p>}
      {tags && <p className="hint">{tags}</p>}
      <p className="hint">
        {anchor.isPinned
          ? 'Double-click the card for the whole sheet · click the board to close'
          : 'Click to keep this open; double-click for the whole sheet'}
      </p>
    </aside>
  );
}
