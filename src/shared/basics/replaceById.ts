/** The list with one item changed. */
export const replaceById = <Kept extends { id: string }>(
  items: readonly Kept[],
  id: string,
  patch: Partial<Kept>,
): Kept[] => items.map((item) => (item.id === id ? { ...item, ...patch } : item));
