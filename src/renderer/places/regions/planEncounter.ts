import { singly } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import type { RegionView } from '@shared/places/places';

/** The longest name that a card can have. */
const MOST = 200;

/** Adds an encounter at a place and opens it. */
export const planEncounter = singly(async ({ name, locationId }: RegionView) => {
  const { act, openEncounter } = useBoard.getState();
  const id = await act('encounter:create', {
    name: `Encounter at ${name}`.slice(0, MOST),
    locationId,
  });
  if (id) await openEncounter(id);
});
