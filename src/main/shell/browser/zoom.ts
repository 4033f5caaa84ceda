import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { DevTools } from './devTools';

/** What a browser extension needs at least. Ours does nothing by itself: its worker lends its rights. */
const EXTENSION = {
  'manifest.json': JSON.stringify({
    manifest_version: 3,
    name: 'Corvane',
    version: '1',
    host_permissions: ['http://corvane.localhost/*'],
    background: { service_worker: 'worker.js' },
  }),
  'worker.js': '',
};

/**
 * The browser's own zoom, the same for all windows of Corvane; the browser keeps it for the next
 * start. Only extensions may set it, so there is one, in `folder`.
 */
export class Zoom {
  /** Speaks to the extension's worker, and so keeps it awake. */
  #worker: Promise<string> | undefined;

  constructor(
    private readonly browser: DevTools,
    private readonly folder: string,
  ) {}

  async set(factor: number): Promise<void> {
    this.#worker ??= this.#startWorker();
    try {
      await this.browser.evaluate(
        await this.#worker,
        `chrome.tabs.query({ url: 'http://corvane.localhost/*' })
          .then(([tab]) => chrome.tabs.setZoom(tab.id, ${factor}))`,
      );
    } catch (failure) {
      this.#worker = undefined; // the next time it starts anew
      throw failure;
    }
  }

  async #startWorker(): Promise<string> {
    mkdirSync(this.folder, { recursive: true });
    for (const [name, text] of Object.entries(EXTENSION)) {
      writeFileSync(path.join(this.folder, name), text);
    }
    const { id } = await this.browser.send<{ id: string }>('Extensions.loadUnpacked', {
      path: this.folder,
    });
    const { sessionId } = await this.browser.send<{ sessionId: string }>('Target.attachToTarget', {
      targetId: await soon(() => workerOf(this.browser, id)),
      flatten: true,
    });
    await soon(() => this.browser.evaluate<boolean>(sessionId, 'Boolean(globalThis.chrome?.tabs)'));
    return sessionId;
  }
}

async function workerOf(browser: DevTools, extensionId: string): Promise<string | undefined> {
  const { targetInfos } = await browser.send<{ targetInfos: WorkerInfo[] }>('Target.getTargets', {
    filter: [{}],
  });
  return targetInfos.find(({ type, url }) => type === 'service_worker' && url.includes(extensionId))
    ?.targetId;
}

/** Asks until there is an answer. */
async function soon<Answer>(ask: () => Promise<Answer | undefined>): Promise<Answer> {
  for (let tries = 0; tries < 300; tries++) {
    const answer = await ask();
    if (answer) return answer;
    await wait(10);
  }
  throw new Error('The extension that zooms did not start');
}

interface WorkerInfo {
  targetId: string;
  type: string;
  url: string;
}
