import type { EncounterPatch } from '@shared/combat/requests';
import { emptySketch, readSketch, type Sketch } from '@shared/places/sketch';
import { edit } from './edit';
import { newestCard } from './editCard';
import { act } from './useWindow';

export const editEncounter = (id: string, patch: EncounterPatch) =>
  act('encounter:update', { id, patch });

export const SKETCH_SIZE = [20, 20] as const;

/** Changes the newest sketch: two quick strokes add up. */
export const changeSketch = (id: string, change: (newest: Sketch) => Sketch) =>
  edit(`sketch:${id}`, async () => {
    const card = await newestCard(id);
    if (!card) return undefined;
    const newest = readSketch(card.attributes.sketch) ?? emptySketch(...SKETCH_SIZE);
    return editEncounter(id, { sketch: change(newest) });
  });

/** The id of the field with its name, where it is planned. */
export const encounterNameId = (id: string): string => `encounter-${id}-name`;
