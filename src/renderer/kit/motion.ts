/** Whether the game master has asked the computer for less motion. */
export const isStill = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** How a view is scrolled to something: it glides there, or jumps. */
export const glide = (): ScrollBehavior => (isStill() ? 'instant' : 'smooth');

/** How long a movement takes that the styles know nothing of. */
export const motionMs = (ms: number): number => (isStill() ? 0 : ms);
