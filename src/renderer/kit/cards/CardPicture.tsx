import { assetUrl } from '@renderer/store/assetUrl';
import { PictureFrame } from '@shared/pictures/pictureFrame';
import type { CSSProperties } from 'react';

interface CardPictureProps {
  card: { attributes: Record<string, unknown> };
  /** How wide a copy is asked for, in pixels. */
  width: number;
  className?: string;
  alt?: string;
  /** It can be dragged into other programs. */
  draggable?: boolean;
}

/** A card's picture, cut to its box the way the game master framed it. Nothing without a picture. */
export function CardPicture({
  card,
  width,
  className,
  alt = '',
  draggable = false,
}: CardPictureProps) {
  const picture = pictureOf(card);
  if (!picture) return null;
  return (
    <span className={className ? `framed ${className}` : 'framed'}>
      <img
        src={assetUrl(picture, width)}
        alt={alt}
        draggable={draggable}
        style={framingStyle(readPictureFrame(card))}
      />
    </span>
  );
}

/** The path of a card's picture; null without one. */
export function pictureOf({ attributes }: CardPictureProps['card']): string | null {
  const { picture } = attributes;
  return typeof picture === 'string' && picture ? picture : null;
}

/** How a card's picture is framed; null: it fills its box from the middle. */
export function readPictureFrame({ attributes }: CardPictureProps['card']): PictureFrame | null {
  const { picture_frame: frame } = attributes;
  // Most have none. To learn that from a failure takes long for thousands of cards.
  return frame ? (PictureFrame.safeParse(frame).data ?? null) : null;
}

/** Keeps the frame's point of a picture in its place, and enlarges the picture around it. */
export function framingStyle(frame: PictureFrame | null): CSSProperties {
  if (!frame) return {};
  const point = `${frame.x}% ${frame.y}%`;
  if (frame.zoom === 1) return { objectPosition: point };
  return { objectPosition: point, transform: `scale(${frame.zoom})`, transformOrigin: point };
}
