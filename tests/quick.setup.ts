import { setDateFormatter } from '@shared/calendar/clock';
import { afterAll, vi } from 'vitest';

// The quick tests share their workers. What a file has put in place of something of the process is
// taken away again before the next file begins.
afterAll(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
  setDateFormatter();
});
