import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { testFolder } from '@tests/campaign';
import { expect, test, vi } from 'vitest';
import { Access } from '../access';
import { ProfileStore } from '../profile';
import { AppWindows } from './appWindows';

test.skipIf(process.platform === 'win32')(
  "a browser that won't be steered is given up and ended",
  async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const userData = testFolder();
    const program = join(userData, 'browser');
    writeFileSync(program, `#!/bin/sh\necho $$ > "${userData}/pid"\nexec sleep 100`, {
      mode: 0o755,
    });
    const profile = new ProfileStore(userData);
    const started = AppWindows.start({
      program,
      access: new Access(1, 'corvane-1.localhost'),
      profile: Promise.resolve(profile),
      userData,
      onMainClosed() {},
    });
    const outcome = expect(started).rejects.toThrow('The window did not open');
    const pid = await vi.waitFor(() => {
      const text = readFileSync(join(userData, 'pid'), 'utf8').trim();
      if (!text) throw new Error('not yet');
      return Number(text);
    });
    vi.advanceTimersByTime(20_000);
    await outcome;
    await vi.waitFor(() => expect(() => process.kill(pid, 0)).toThrow('ESRCH'));
  },
);
