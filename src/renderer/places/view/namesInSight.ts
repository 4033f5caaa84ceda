/** So long after the last move of the map its names move aside where they have to. */
export const NAMES_REST_MS = 160;
const MARGIN = 4;

/**
 * A name that the edge of the frame would cut, or the zoom buttons would cover, moves aside, unless it
 * would lie on another one there.
 */
export function keepNamesInSight(frame: HTMLElement): void {
  const view = frame.getBoundingClientRect();
  const buttons = frame.parentElement!.querySelector('.zoom')!.getBoundingClientRect();
  const names = [...frame.querySelectorAll<HTMLElement>(NAMES)].map((name) => {
    const { x, y, width, height } = name.getBoundingClientRect();
    const aside = Number.parseFloat(name.style.getPropertyValue('--aside')) || 0;
    return { name, aside, box: new DOMRect(x - aside, y, width, height) };
  });
  const inView = names.filter(({ box }) => doMeet(box, view));
  for (const { name, aside, box } of names) {
    const right = box.bottom > buttons.top && box.top < buttons.bottom ? buttons.left : view.right;
    const way =
      Math.max(0, view.left + MARGIN - box.left) || Math.min(0, right - MARGIN - box.right);
    const moved = new DOMRect(box.x + way, box.y, box.width, box.height);
    const isFree =
      doMeet(box, view) && inView.every((o) => o.name === name || !doMeet(moved, o.box));
    const next = isFree ? Math.round(way) : 0;
    if (next !== aside) name.style.setProperty('--aside', `${next}px`);
  }
}

const NAMES = '.map-label:not([data-gone]), :is(.group-token, .pc-token) > span';

const doMeet = (a: DOMRect, b: DOMRect): boolean =>
  a.left < b.right && a.right > b.left && a.top < b.bottom && a.bottom > b.top;
