/** What every new act ends with, unless the game master adds more. */
export const DEFAULT_OUTCOME = 'If nobody intervenes';

/** Fails unless an act can run from one campaign minute to the other. */
export function checkSpan(startMin: number, endMin: number, earliestMin = 0): void {
  const isWhole = Number.isInteger(startMin) && Number.isInteger(endMin);
  if (!isWhole || startMin < earliestMin) {
    throw new Error('Act times must be whole minutes from the campaign start');
  }
  if (endMin <= startMin) throw new Error('An act must end after it starts');
}
