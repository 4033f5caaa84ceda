import { z } from 'zod';

/** Where a window stands on the screen, in the browser's pixels. */
export const WindowPlace = z.object({
  left: z.number(),
  top: z.number(),
  width: z.number().positive(),
  height: z.number().positive(),
  maximized: z.boolean().default(false),
});
export type WindowPlace = z.infer<typeof WindowPlace>;
