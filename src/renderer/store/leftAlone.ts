const ALONE_AFTER_MS = 30_000;
const LOOK_EVERY_MS = 10_000;

/**
 * Marks a page that nobody has touched for a while: there the styles let the weather stand still, which
 * would else have the window drawn all evening long.
 */
export function watchLeftAlone(): void {
  const page = document.documentElement;
  let touchedAt = performance.now();
  const onTouch = () => {
    touchedAt = performance.now();
    page.removeAttribute('data-left-alone');
  };
  for (const touch of ['pointermove', 'pointerdown', 'wheel', 'keydown']) {
    window.addEventListener(touch, onTouch, { capture: true, passive: true });
  }
  setInterval(() => {
    const isAlone = performance.now() - touchedAt > ALONE_AFTER_MS;
    page.toggleAttribute('data-left-alone', isAlone);
  }, LOOK_EVERY_MS);
}
