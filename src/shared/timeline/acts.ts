/** What every new act ends with, unless the game master adds more. */
export const DEFAULT_OUTCOME = 'If nobody intervenes';

/** Fails unless an act can run from one campaign minute to the other. */
export function checkSpan(startMin: number, endMin: number): void {
  if (endMin <= startMin) throw new Error('An act must end after it starts');
}
