import { z } from 'zod';
import { deskKind } from '../deskKind';
import { TimerWindow } from './TimerWindow';
import { MINUTE, TIMER_FACES, TIMER_SOUNDS } from './timerRun';

export const kind = deskKind({
  title: 'Timer',
  fields: {
    mode: z.enum(['stopwatch', 'countdown']).default('stopwatch'),
    face: z.enum(TIMER_FACES.map(({ value }) => value)).default('watch'),
    sound: z.enum(TIMER_SOUNDS.map(({ value }) => value)).default('bell'),
    /** How long the countdown is. */
    setMs: z
      .number()
      .min(MINUTE)
      .default(10 * MINUTE),
  },
  Body: TimerWindow,
});
