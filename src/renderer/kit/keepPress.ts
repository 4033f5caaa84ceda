/** A press that goes no further than this is a click. */
const CLICK_PX = 4;
const PRESSED = 'button, [role="button"], summary, a[href], label';

/**
 * A press on a button first takes the focus out of the field that was typed in. Where that field then
 * becomes smaller, the page moves under the hand, and the browser sees the press end beside the button:
 * no click, and what is typed next goes nowhere. Such a press counts all the same.
 */
export function keepPresses(): void {
  let press: { on: HTMLElement; x: number; y: number } | null = null;
  document.addEventListener(
    'pointerdown',
    ({ target, button, clientX: x, clientY: y }) => {
      const on = (target as Element).closest<HTMLElement>(PRESSED);
      press = on && button === 0 ? { on, x, y } : null;
    },
    true,
  );
  document.addEventListener(
    'pointerup',
    ({ target, clientX, clientY }) => {
      const pressed = press;
      press = null;
      if (!pressed?.on.isConnected || pressed.on.contains(target as Element)) return;
      const isClick = Math.hypot(clientX - pressed.x, clientY - pressed.y) <= CLICK_PX;
      const { left, right, top, bottom } = pressed.on.getBoundingClientRect();
      const isAside = clientX < left || clientX > right || clientY < top || clientY > bottom;
      if (isClick && isAside) pressed.on.click();
    },
    true,
  );
}
