import { CheckBox } from '@renderer/kit';
import type { MapScreenView } from '@shared/places/mapScreen';
import { placeKey } from '@shared/places/whereabouts';
import { useState } from 'react';

/** A name that a place card has already is meant for that card, unless the game master says otherwise. */
export function useSameNamed({ unplacedLocations }: MapScreenView, name: string) {
  const [isLinking, setLinking] = useState(true);
  const card = unplacedLocations.find((card) => placeKey(card.name) === placeKey(name));
  return {
    /** The card to link the region to. */
    linked: isLinking ? card : undefined,
    offer: card && (
      <CheckBox checked={isLinking} onChange={setLinking}>
        {card.name} is already a place card (maybe on another map): link this region to it
      </CheckBox>
    ),
  };
}
