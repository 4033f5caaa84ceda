import { expect, test, vi } from 'vitest';
import { testFolder } from '../../../../tests/campaign';
import type { DevTools } from './devTools';
import { Zoom } from './zoom';

test('a zoom that could not be set at first can be set later', async () => {
  const answers: Record<string, object> = {
    'Extensions.loadUnpacked': { id: 'ours' },
    'Target.getTargets': {
      targetInfos: [{ targetId: '1', type: 'service_worker', url: 'chrome-extension://ours/' }],
    },
    'Target.attachToTarget': { sessionId: '2' },
  };
  const send = vi.fn(async (method: string) => answers[method]);
  const evaluate = vi.fn(async () => true);
  const zoom = new Zoom({ send, evaluate } as unknown as DevTools, testFolder());

  send.mockRejectedValueOnce(new Error('The browser is busy'));
  await expect(zoom.set(1.2)).rejects.toThrow('The browser is busy');
  await zoom.set(1.2);
  expect(evaluate).toHaveBeenLastCalledWith('2', expect.stringContaining('1.2'));
});
