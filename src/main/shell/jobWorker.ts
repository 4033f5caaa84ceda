import { parentPort, workerData } from 'node:worker_threads';
import type { Message, Order, Thread } from '@main/jobs/thread';
import { tasks } from './tasks';

/** More often than this, nobody could read it. */
const TELL_MS = 100;

/** The whole life of a worker thread: one task. */
const { task, input } = workerData as Order;
const tell = (message: Message) => parentPort!.postMessage(message);

let toldAt = 0;
const thread: Thread<unknown> = {
  progress(...progress) {
    if (Date.now() - toldAt < TELL_MS) return;
    toldAt = Date.now();
    tell({ progress });
  },
  give: (piece) => tell({ piece }),
};

async function work(): Promise<void> {
  try {
    const run = (await tasks[task as keyof typeof tasks]()) as (
      input: unknown,
      thread: Thread<unknown>,
    ) => unknown;
    tell({ output: await run(input, thread) });
  } catch (failure) {
    tell({ failure });
  }
}

void work();
