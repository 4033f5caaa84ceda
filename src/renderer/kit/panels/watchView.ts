/** Calls back whenever a scrolled box shows another part or gets another size, until it is ended. */
export function watchView(scroller: HTMLElement, onChange: () => void): () => void {
  scroller.addEventListener('scroll', onChange, { passive: true });
  const size = new ResizeObserver(onChange);
  size.observe(scroller);
  return () => {
    scroller.removeEventListener('scroll', onChange);
    size.disconnect();
  };
}
