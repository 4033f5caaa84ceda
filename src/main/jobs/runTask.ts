import { pathToFileURL } from 'node:url';
import { isMainThread, Worker } from 'node:worker_threads';
import { letHeapGrow } from '@main/basics/heap';
import { codeOf } from '@main/basics/replaceFile';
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

/** A task that takes more fails, before it takes the memory of the whole computer. */
const MOST_MEMORY_MB = 2000;

export class OutOfMemory extends Error {
  constructor(cause: unknown) {
    super('There is too much in it for the memory of this computer. Take less at once.', { cause });
  }
}

/** Runs a task in a thread of its own, which is gone when this settles. Nothing that was stopped succeeds. */
export async function runTask(
  order: Order,
  { progress, give }: Thread<unknown>,
  signal: AbortSignal,
): Promise<unknown> {
  signal.throwIfAborted();
  const worker = new Worker(jobWorker.file, {
    workerData: order,
    resourceLimits: { maxOldGenerationSizeMb: MOST_MEMORY_MB },
  });
  const clearHeapAgain = letHeapGrow();
  let stop = () => {};
  let output: unknown;
  try {
    output = await new Promise((resolve, reject) => {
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
      worker.on('messageerror', reject).on('error', (failure) => {
        const isFull = codeOf(failure) === 'ERR_WORKER_OUT_OF_MEMORY';
        reject(isFull ? new OutOfMemory(failure) : failure);
      });
      worker.on('exit', () => reject(new Error(`The thread of ${order.task} ended too early`)));
    });
  } finally {
    signal.removeEventListener('abort', stop);
    await worker.terminate();
    clearHeapAgain();
  }
  // The thread takes a while to end, and the job can be stopped meanwhile.
  signal.throwIfAborted();
  return output;
}
