interface Row {
  id: string;
}

const placesIn = new WeakMap<readonly Row[], ReadonlyMap<string, number>>();
let last = new WeakRef<readonly Row[]>([]);

/** The row with that id, however long the list is. */
export function findById<Found extends Row>(rows: readonly Found[], id: string): Found | undefined {
  let places = placesIn.get(rows);
  if (!places) {
    places = placesOf(rows);
    placesIn.set(rows, places);
    last = new WeakRef(rows);
  }
  return rows[places.get(id) ?? -1];
}

/** After an edit there is a new list, and most often it has the same ids in the same places. */
function placesOf(rows: readonly Row[]): ReadonlyMap<string, number> {
  const before = last.deref();
  const isAlike =
    before?.length === rows.length &&
    rows.every((row, at) => row === before[at] || row.id === before[at]!.id);
  const known = isAlike && placesIn.get(before);
  return known || new Map(rows.map(({ id }, at) => [id, at]));
}
