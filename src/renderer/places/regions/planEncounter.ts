import { singly } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { encounterNameId } from '@renderer/store/editEncounter';
import { act, useWindow } from '@renderer/store/useWindow';
import type { RegionView } from '@shared/places/places';

/** The longest name that a card can have. */
const MOST = 200;

/** Adds an encounter at a place and opens it. */
export const planEncounter = singly(({ name, locationId }: RegionView) =>
  typeIntoNew(async () => {
    const { openEncounter } = useWindow.getState();
    const id = await act('encounter:create', {
      name: `Encounter at ${name}`.slice(0, MOST),
      locationId,
    });
    if (!id) return undefined;
    await openEncounter(id);
    return encounterNameId(id);
  }),
);
