/**
 * Asks for something in a window of the desk, which comes up for it. Answers whether there is a desk in
 * this window that has such a one: a desk that takes the event prevents its default.
 */
export const showOnDesk = (kind: string, patch: Record<string, unknown>): boolean =>
  !window.dispatchEvent(
    new CustomEvent('cv-desk-open', { cancelable: true, detail: { kind, patch } }),
  );
