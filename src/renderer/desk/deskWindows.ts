import type { ComponentType } from 'react';
import { DeskMapWindow } from './DeskMapWindow';
import { PartyWindow } from './PartyWindow';
import { StorylinesWindow } from './StorylinesWindow';

/**
 * What lies on the desk, by its kind, in its order. Each draws itself in a `DeskWindow`, and asks for
 * what it shows with `useAnswer`.
 */
export const deskWindows: Record<string, ComponentType> = {
  party: PartyWindow,
  storylines: StorylinesWindow,
  map: DeskMapWindow,
};
