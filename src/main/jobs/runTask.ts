import { pathToFileURL } from 'node:url';
import { isMainThread, Worker } from 'node:worker_threads';
import type { Message, Order, Thread } from './thread';

/**
 * The built worker lies beside the built core. Tests run the sources, and put another in its place. A task
 * that has tasks of its own starts them as it was started itself; they end with it.
 */
export const jobWorker = {
  file: isMainThread
    ? new URL('./jobWorker.cjs', import.meta.url)
    : pathToFileURL(process.argv[1]!),
};

/** Runs a task in a thread of its own, which is gone when this settles. */
export async function runTask(
  order: Order,
  { progress, give }: Thread<unknown>,
  signal: AbortSignal,
): Promise<unknown> {
  signal.throwIfAborted();
  const worker = new Worker(jobWorker.file, { workerData: order });
  let stop = () => {};
  try {
    return await new Promise((resolve, reject) => {
      stop = () => reject(signal.reason);
      signal.addEventListener('abort', stop);
      worker.on('message', (message: Message) => {
        try {
          if ('progress' in message) progress(...message.progress);
          else if ('piece' in message) give(message.piece);
          else if ('output' in message) resolve(message.output);
          else reject(message.failure);
        } catch (failure) {
          reject(failure);
        }
      });
      worker.on('messageerror', reject).on('error', reject);
      worker.on('exit', () => reject(new Error(`The thread of ${order.task} ended too early`)));
    });
  } finally {
    signal.removeEventListener('abort', stop);
    await worker.terminate();
  }
}
