import { useWindow } from '@renderer/store/useWindow';
import { ownColour } from '@shared/cards/cards';
import { TYPE_COLOURS } from '@shared/cards/typeLooks';
import { type EntityType, shownType } from '@shared/store/cardTypes';
import { useCallback } from 'react';

export type ColourOf = (type: EntityType) => string;

/** The colour of each card type: the campaign's own where it chose one. */
export function useTypeColour(): ColourOf {
  const own = useWindow((s) => s.info?.boards?.typeColours);
  return useCallback((type) => own?.[type] ?? TYPE_COLOURS[type], [own]);
}

/** A card's own colour, else that of its type; every encounter has the colour of encounters. */
export function cardColour(
  card: { type: EntityType; attributes: Record<string, unknown> },
  colourOf: ColourOf,
): string {
  return ownColour(card.attributes) ?? colourOf(shownType(card));
}

/** The same of a card that is known in short. */
export function briefColour(
  { type, colour, encounter }: { type: EntityType; colour?: string; encounter?: boolean },
  colourOf: ColourOf,
): string {
  return cardColour({ type, attributes: { colour, encounter } }, colourOf);
}
