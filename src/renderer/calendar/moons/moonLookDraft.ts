import type { MoonLook } from '@shared/calendar/definition';
import { MOON_LOOKS } from '@shared/calendar/moonLooks';

export type ReadyLook = (typeof MOON_LOOKS)[number];

/** What a ready look gives a moon; the nights stay. */
export function wearing({ id, colour, strength, shape }: ReadyLook) {
  return { look: id, colour, strength, shape };
}

export const PLAIN_LOOK = wearing(MOON_LOOKS.find(({ id }) => id === 'normal')!);
const BLOOD_LOOK = wearing(MOON_LOOKS.find(({ id }) => id === 'blood')!);

/** The look to edit: the current one from today on, or a blood moon for one night. */
export function newMoonLook(today: number, current?: MoonLook): MoonLook {
  if (current) return { ...current, from: Math.max(current.from, today) };
  return { ...BLOOD_LOOK, from: today, to: today };
}
