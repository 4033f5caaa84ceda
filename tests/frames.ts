import type { CDPSession, Page } from 'playwright-core';

/** How long the page's own thread was busy for each frame, in milliseconds. */
export interface FrameTimes {
  frames: number;
  mean: number;
  p95: number;
  max: number;
}

interface TraceEvent {
  name: string;
  ph: string;
  pid: number;
  tid: number;
  ts: number;
  dur?: number;
  tdur?: number;
}

/** Records the browser's own timeline while something is done on the page. */
export async function frameTimes(page: Page, act: () => Promise<void>): Promise<FrameTimes> {
  const browser = await page.context().newCDPSession(page);
  const events = await trace(browser, async () => {
    await page.evaluate(keepDrawing);
    await act();
    await page.evaluate(() => {
      Object.assign(window, { isMeasured: false });
    });
  });
  await browser.detach();
  return sumUp(busyMs(events));
}

/** Asks for every frame, so that one in which nothing happened counts as well. */
function keepDrawing(): void {
  const shared = window as unknown as { isMeasured: boolean };
  shared.isMeasured = true;
  const next = () => shared.isMeasured && requestAnimationFrame(next);
  next();
}

async function trace(browser: CDPSession, act: () => Promise<void>): Promise<TraceEvent[]> {
  const events: TraceEvent[] = [];
  const collect = ({ value }: { value: object[] }) => events.push(...(value as TraceEvent[]));
  browser.on('Tracing.dataCollected', collect);
  await browser.send('Tracing.start', {
    transferMode: 'ReportEvents',
    traceConfig: {
      includedCategories: ['devtools.timeline', 'disabled-by-default-devtools.timeline'],
    },
  });
  await act();
  const isComplete = new Promise<void>((done) =>
    browser.once('Tracing.tracingComplete', () => done()),
  );
  await browser.send('Tracing.end');
  await isComplete;
  browser.off('Tracing.dataCollected', collect);
  return events;
}

function busyMs(events: readonly TraceEvent[]): number[] {
  const threadOf = ({ pid, tid }: TraceEvent) => `${pid}:${tid}`;
  const drawn = events.filter(({ name }) => name === 'FireAnimationFrame');
  const page = mostOften(drawn.map(threadOf));
  const starts = drawn
    .filter((event) => threadOf(event) === page)
    .map(({ ts }) => ts)
    .sort((a, b) => a - b)
    // A frame can call back more than once.
    .filter((ts, at, all) => at === 0 || ts - all[at - 1]! > 1000);
  const busy = starts.map(() => 0);
  const tasks = events
    .filter((event) => event.name === 'RunTask' && event.ph === 'X' && threadOf(event) === page)
    .sort((a, b) => a.ts - b.ts);
  let frame = 0;
  for (const { ts, tdur, dur = 0 } of tasks) {
    while (frame < starts.length - 1 && ts > starts[frame]!) frame++;
    busy[frame]! += (tdur ?? dur) / 1000;
  }
  return busy;
}

function mostOften(names: string[]): string | undefined {
  const counts = new Map<string, number>();
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1);
  return [...counts].sort((a, b) => b[1] - a[1])[0]?.[0];
}

function sumUp(times: number[]): FrameTimes {
  const sorted = times.toSorted((a, b) => a - b);
  return {
    frames: times.length,
    mean: times.reduce((sum, ms) => sum + ms, 0) / times.length,
    p95: sorted[Math.floor(sorted.length * 0.95)]!,
    max: sorted.at(-1)!,
  };
}
