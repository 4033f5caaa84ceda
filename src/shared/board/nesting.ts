/**
 * Whether an item lies in another, at any depth, or is that item. `homeOf` gives the item that an
 * item lies directly inside.
 */
export function isWithin(
  itemId: string,
  outerId: string,
  homeOf: (itemId: string) => string | null | undefined,
): boolean {
  const passed = new Set<string>();
  let at: string | null | undefined = itemId;
  while (at && !passed.has(at)) {
    if (at === outerId) return true;
    passed.add(at);
    at = homeOf(at);
  }
  return false;
}
