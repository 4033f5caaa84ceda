/** The search field stays above the list. */
const FIELD_PX = 54;

/**
 * Shows all of it, or `enoughPx` from its top. Scrolls its own window only: the desk stays where it is.
 */
export function bringIntoView(row: HTMLElement, enoughPx = Number.POSITIVE_INFINITY): void {
  const page = row.closest<HTMLElement>('.ref-scroll, .dw-body');
  if (!page) return;
  const [inside, outside] = [row.getBoundingClientRect(), page.getBoundingClientRect()];
  const top = outside.top + FIELD_PX;
  const end = Math.min(inside.bottom, inside.top + enoughPx);
  if (inside.top >= top && end <= outside.bottom) return;
  page.scrollTop += (inside.top - top) / row.currentCSSZoom;
}
