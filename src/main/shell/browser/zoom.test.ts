import { expect, test } from 'vitest';
import { testFolder } from '../../../../tests/campaign';
import type { DevTools } from './devTools';
import { Zoom } from './zoom';

test.each(['Extensions.loadUnpacked', 'Target.attachToTarget'])(
  'when %s fails, the next zoom is set all the same',
  async (failing) => {
    const done: string[] = [];
    let fails = true;
    const browser = {
      async send(method: string) {
        if (method === failing && fails) {
          fails = false;
          throw new Error('The browser is busy');
        }
        done.push(method);
        const isLoaded = done.includes('Extensions.loadUnpacked');
        const worker = { targetId: 'worker', type: 'service_worker', url: '…/corvane-zoom.js' };
        return { targetInfos: isLoaded ? [worker] : [], sessionId: 'session' };
      },
      async evaluate(_session: string, expression: string) {
        done.push(expression);
        return true;
      },
    };
    const zoom = new Zoom(browser as unknown as DevTools, testFolder());
    await expect(zoom.set(1.2)).rejects.toThrow('The browser is busy');
    await zoom.set(1.2);
    expect(done.at(-1)).toContain('1.2');
    // Loading it again would end the worker.
    expect(done.filter((method) => method === 'Extensions.loadUnpacked')).toHaveLength(1);
  },
);
