import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { testFolder } from '@tests/campaign';
import { expect, test, vi } from 'vitest';
import { DevTools } from './devTools';

test.skipIf(process.platform === 'win32')('a browser that hangs as it ends is killed', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const program = join(testFolder(), 'browser');
  writeFileSync(program, '#!/bin/sh\nexec sleep 100', { mode: 0o755 });
  const browser = new DevTools(program, []);
  const closed = browser.close();
  vi.advanceTimersByTime(5000);
  await closed;
  expect(browser.process.signalCode).toBe('SIGKILL');
});
