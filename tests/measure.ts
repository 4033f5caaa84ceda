/**
 * How long the fastest of fifteen runs took: the others waited for something else on this computer.
 * `before` prepares each run and isn't counted.
 */
export function fastestMs(work: () => unknown, before?: () => unknown): number {
  const times = Array.from({ length: 15 }, () => {
    before?.();
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  return Math.min(...times);
}

/** Times differ between computers, so each is also given as a multiple of a plain measure. */
export function print(what: string, ms: number, plainMs: number, plain: string): void {
  const ratio = (ms / plainMs).toFixed(2);
  console.log(`${what}: ${ms.toFixed(2)} ms, ${ratio} × ${plain} (${plainMs.toFixed(2)} ms)`);
}
