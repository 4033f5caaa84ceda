import type { Attributes } from '@shared/board/cards';

/** A field that the game master added to one card. */
export interface OwnField {
  label: string;
  value: string;
}

export function readOwnFields({ custom }: Attributes): OwnField[] {
  if (!Array.isArray(custom)) return [];
  return custom.filter(
    (field) => typeof field?.label === 'string' && typeof field.value === 'string',
  );
}

/**
 * The fields after one of them has changed, or gone with `null`. It was shown at a place that another
 * window may have changed meanwhile: what it said leads to it, and nothing that was typed is dropped.
 */
export function withOwnField(
  newest: readonly OwnField[],
  { at, shown }: { at: number; shown: OwnField },
  change: Partial<OwnField> | null,
): OwnField[] {
  const isIt = (field?: OwnField) => field?.label === shown.label && field.value === shown.value;
  const found = isIt(newest[at]) ? at : newest.findIndex(isIt);
  const place = found >= 0 ? found : Math.min(at, newest.length);
  const changed = change ? [{ ...(newest[place] ?? shown), ...change }] : [];
  return [...newest.slice(0, place), ...changed, ...newest.slice(place + 1)];
}
