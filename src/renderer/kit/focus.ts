const FOCUSABLE = [
  'a[href]',
  'button:not(:disabled)',
  'input:not(:disabled)',
  'select:not(:disabled)',
  'textarea:not(:disabled)',
  '[contenteditable="true"]',
  '[tabindex]',
]
  .map((selector) => `${selector}:not([tabindex="-1"])`)
  .join();

/** What the Tab key reaches inside an element, in its order. */
export function focusableIn(element: HTMLElement): HTMLElement[] {
  return [...element.querySelectorAll<HTMLElement>(FOCUSABLE)].filter((stop) =>
    stop.checkVisibility({ visibilityProperty: true }),
  );
}

/** Leads on from there as the Tab key does. */
export function tabFrom(element: HTMLElement, isBack = false): void {
  const stops = focusableIn(document.body);
  stops[stops.indexOf(element) + (isBack ? -1 : 1)]?.focus();
}

/** The same for a choice whose list closes first, and gives it the focus back. */
export function goOnFrom(choice: HTMLElement, isBack: boolean): void {
  setTimeout(() => document.activeElement === choice && tabFrom(choice, isBack));
}

/** Where nothing in particular has the focus any more, the next Tab leads into the element. */
export function goOnIn(element: HTMLElement): void {
  const focused = document.activeElement;
  if (focused?.checkVisibility() && !focused.contains(element)) return;
  focusPart(element);
}

/** Gives the focus to a part that is no stop for Tab, which then goes on in it. */
export function focusPart(element: HTMLElement): void {
  element.tabIndex = -1;
  element.focus({ preventScroll: true });
  // A press inside would give it the focus again, and PageDown would no longer scroll what was pressed.
  // The same function each time: a part that is never pressed has one listener, however often it gets the focus.
  element.addEventListener('pointerdown', endPart, { once: true, capture: true });
}

/** What came up because somebody asked for it, while nobody has gone on from there. */
let arrived: HTMLElement | null = null;

/** The one rule for what comes up because somebody asked for it: it takes the focus, and Tab goes on in it. */
export function arriveIn(element: HTMLElement): void {
  focusPart(element);
  arrived = element;
}

/** For what was asked for by its name, and is there only a moment after all that is around it. */
export function arriveAt(element: HTMLElement): void {
  if (document.activeElement !== arrived || !arrived?.contains(element)) return;
  if (element.tabIndex < 0) focusPart(element);
  else element.focus({ preventScroll: true });
}

function endPart({ currentTarget }: Event): void {
  (currentTarget as HTMLElement).removeAttribute('tabindex');
}

/**
 * Whether a key that is pressed there is for this part: the focus is in it, or is nowhere in particular
 * and the part has the screen. On the desk, it then has to be in the window that was pressed last.
 */
export function takesKeysFrom(focused: Element, part: Element): boolean {
  if (part.contains(focused)) return true;
  const window = part.closest('.dw-win');
  return focused.contains(part) && (!window || window.matches('.is-active'));
}

/** Whether letters pressed there write or choose something, so that single keys are not for others. */
export function isTypingTarget(where: EventTarget | Event | null): boolean {
  const target = where instanceof Event ? where.target : where;
  return (
    target instanceof HTMLElement &&
    // In an open list, the choice itself has the focus.
    (target.isContentEditable || target.matches('input, textarea, select, option'))
  );
}

/** Whether it holds a text with an undo and a selection of its own. Choices take keys, but have none. */
export function isEditedText(target: EventTarget | null): boolean {
  return target instanceof Element && target.matches(':read-write');
}

const STEPS: Record<string, (at: number, count: number) => number> = {
  ArrowDown: (at, count) => (at + 1) % count,
  ArrowRight: (at, count) => (at + 1) % count,
  ArrowUp: (at, count) => (at <= 0 ? count : at) - 1,
  ArrowLeft: (at, count) => (at <= 0 ? count : at) - 1,
  Home: () => 0,
  End: (_, count) => count - 1,
};

type Pressed = Pick<KeyboardEvent, 'key' | 'altKey' | 'ctrlKey' | 'metaKey'>;

/**
 * The place a key leads to in a row of choices that starts again at its end; none for other keys, and none
 * with Alt, where ← is the way back.
 */
export function stepByKey(
  { key, altKey, ctrlKey, metaKey }: Pressed,
  at: number,
  count: number,
): number | undefined {
  return count > 0 && !altKey && !ctrlKey && !metaKey ? STEPS[key]?.(at, count) : undefined;
}
