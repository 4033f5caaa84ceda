const MOST_MS = 5_000;

/** What `find` finds, as soon as it is in the page and before any further key; null when it never comes. */
export function whenDrawn<E extends HTMLElement>(find: () => E | null): Promise<E | null> {
  const found = find();
  if (found) return Promise.resolve(found);
  return new Promise((done) => {
    const end = (element: E | null) => {
      clearTimeout(late);
      drawing.disconnect();
      done(element);
    };
    const late = setTimeout(end, MOST_MS, null);
    const drawing = new MutationObserver(() => {
      const element = find();
      if (element) end(element);
    });
    drawing.observe(document.body, { childList: true, subtree: true });
  });
}
