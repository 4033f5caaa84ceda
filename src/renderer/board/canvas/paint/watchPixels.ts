/**
 * Tells when a pixel of the page gets another size on the screen: the window came to another screen, or
 * the text size changed. What was painted before is blurred. Answers what ends it.
 */
export function watchPixels(onChange: () => void): () => void {
  const ending = new AbortController();
  const watch = () => {
    const size = matchMedia(`(resolution: ${devicePixelRatio}dppx)`);
    size.addEventListener('change', onOther, { once: true, signal: ending.signal });
  };
  const onOther = () => {
    watch();
    onChange();
  };
  watch();
  return () => ending.abort();
}
