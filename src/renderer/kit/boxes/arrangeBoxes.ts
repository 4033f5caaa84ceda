import { useWindow } from '@renderer/store/useWindow';
import { orderFor, saveOrder } from './boxStore';

/** Where boxes stay as they are: what lies over the screens, and the windows of the desk. */
const FIXED = '.cv-dialog, .ctx-menu, .guide-screen, .dw-win';

/** What the boxes stand in, with its key in what is stored; null where they can't be arranged. */
export function boxContainer(box: HTMLElement): HTMLElement | null {
  return box.closest(FIXED) ? null : box.parentElement;
}

const boxContainerKey = (container: HTMLElement): string =>
  `${useWindow.getState().screen}|${container.className}`;

const titleOf = (box: HTMLElement) => box.dataset.box!;

/** The boxes in the order in which they are shown. */
function boxesIn(container: HTMLElement): HTMLElement[] {
  const boxes = container.querySelectorAll<HTMLElement>(':scope > [data-box]');
  const order = orderFor(boxContainerKey(container));
  if (!order) return [...boxes];
  const placeOf = (box: HTMLElement) => {
    const place = order.indexOf(titleOf(box));
    return place < 0 ? order.length : place;
  };
  return [...boxes].sort((a, b) => placeOf(a) - placeOf(b));
}

/**
 * Shows the boxes in their saved order, and answers it. What stands between them stays where it is:
 * they only change places with each other.
 */
export function refreshBoxes(container: HTMLElement): HTMLElement[] {
  const boxes = boxesIn(container);
  const children = [...container.children] as HTMLElement[];
  const isMoved = orderFor(boxContainerKey(container)) !== undefined;
  let next = 0;
  children.forEach((child, place) => {
    const shown = child.dataset.box === undefined ? child : boxes[next++]!;
    shown.style.order = isMoved ? String(place) : '';
  });
  // The Tab key and screen readers go by what is seen.
  container.style.setProperty('reading-flow', isMoved ? 'flex-visual' : '');
  return boxes;
}

/** Lets a box change places with the one above or below it. */
export async function moveBox(box: HTMLElement, step: -1 | 1): Promise<void> {
  const container = boxContainer(box)!;
  const boxes = boxesIn(container);
  const from = boxes.indexOf(box);
  const to = from + step;
  if (!boxes[to]) return;
  const titles = boxes.map(titleOf);
  [titles[from], titles[to]] = [titles[to]!, titles[from]!];
  await saveOrder(boxContainerKey(container), titles);
  requestAnimationFrame(() => box.scrollIntoView({ block: 'nearest' }));
}
