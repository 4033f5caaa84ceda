import type { Page } from 'playwright-core';

/**
 * Tells the page how long each refresh takes: from the core's word until all answers are shown. Runs
 * before the page's own scripts.
 */
export function watchRefreshes(): void {
  const waiting = new Set<number>();
  let start: number | null = null;
  const read = ({ data }: MessageEvent) => {
    const { event, id } = JSON.parse(data);
    if (event === 'cv:changed') start = performance.now();
    waiting.delete(id);
    if (event || waiting.size > 0 || start === null) return;
    const began = start;
    start = null;
    setTimeout(() => {
      dispatchEvent(new CustomEvent('refreshed', { detail: performance.now() - began }));
    });
  };
  const { send } = WebSocket.prototype;
  const known = new WeakSet<WebSocket>();
  WebSocket.prototype.send = function (message) {
    if (!known.has(this)) this.addEventListener('message', read);
    known.add(this);
    waiting.add(JSON.parse(String(message)).id);
    send.call(this, message);
  };
}

/** How long the page's refresh took that a change caused. */
export async function refreshMs(page: Page, change: () => Promise<unknown>): Promise<number> {
  const refreshed = page.evaluate(
    () =>
      new Promise<number>((done) => {
        const onRefreshed = (event: Event) => done((event as CustomEvent<number>).detail);
        addEventListener('refreshed', onRefreshed, { once: true });
      }),
  );
  await page.waitForTimeout(50);
  await change();
  return refreshed;
}
