/** What is stored by now, with the fields that were changed since it was `opened`: two windows keep what each changed. */
export function withChanges<Thing extends object>(
  stored: Thing,
  opened: Thing,
  changed: Thing,
): Thing {
  const fields = Object.keys({ ...opened, ...changed }) as (keyof Thing)[];
  const own = fields.filter((field) => changed[field] !== opened[field]);
  return { ...stored, ...Object.fromEntries(own.map((field) => [field, changed[field]])) };
}

/**
 * The same for a list whose rows are known by their places: new ones come last, also those of other
 * windows. Where rows were taken out, the changed list counts as a whole.
 */
export function withChangedRows<Row extends object>(
  stored: readonly Row[],
  opened: readonly Row[],
  changed: readonly Row[],
): Row[] {
  if (changed === opened) return [...stored];
  if (changed.length < opened.length) return [...changed];
  const kept = opened.flatMap((row, at) => {
    const [newest, own] = [stored[at], changed[at]!];
    if (newest) return [withChanges(newest, row, own)];
    return own === row ? [] : [own];
  });
  return [...kept, ...stored.slice(opened.length), ...changed.slice(opened.length)];
}
