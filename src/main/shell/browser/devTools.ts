import { type ChildProcess, spawn } from 'node:child_process';
import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';

/** So long a browser has to write what its windows keep. */
const CLOSING_MS = 5000;

interface Waiting {
  method: string;
  resolve(result: never): void;
  reject(error: Error): void;
}

/**
 * A browser that is steered with the DevTools protocol. It speaks over a pipe (file descriptors 3
 * and 4, each message ends in a NUL byte), so no port is open through which others could steer it.
 * It ends by itself when this process does.
 *
 * The protocol's events are emitted by name with their parameters and their session; "gone" comes
 * when the browser has ended.
 */
export class DevTools extends EventEmitter {
  readonly process: ChildProcess;
  /** Settles when the process has left its profile, a while after "gone": another can start then. */
  readonly ended: Promise<void>;
  readonly #out: Writable;
  readonly #waiting = new Map<number, Waiting>();
  #lastId = 0;
  #partial: Buffer[] = [];
  #isGone = false;

  constructor(program: string, flags: string[]) {
    super({ captureRejections: false });
    this.setMaxListeners(0);
    this.process = spawn(program, ['--remote-debugging-pipe', ...flags], {
      stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
      // Out of reach of a Ctrl+C in the terminal: the core closes its windows in good order.
      detached: process.platform !== 'win32',
    });
    this.ended = new Promise((resolve) => {
      this.process.once('exit', () => resolve()).once('error', () => resolve());
    });
    this.#out = this.process.stdio[3] as Writable;
    const answers = this.process.stdio[4] as Readable;
    this.#out.on('error', () => {});
    answers.on('error', () => {});
    answers.on('data', (bytes: Buffer) => this.#read(bytes));
    answers.on('close', () => this.#end());
    this.process.on('error', () => this.#end());
  }

  send<Result = unknown>(method: string, params: object = {}, sessionId?: string): Promise<Result> {
    if (this.#isGone) return Promise.reject(new Error('The browser has ended'));
    const id = ++this.#lastId;
    return new Promise((resolve, reject) => {
      this.#waiting.set(id, { method, resolve, reject });
      this.#out.write(`${JSON.stringify({ id, method, params, sessionId })}\0`);
    });
  }

  /** Runs an expression in a page and answers its value. */
  async evaluate<Value>(sessionId: string, expression: string): Promise<Value> {
    const { result, exceptionDetails } = await this.send<Evaluated<Value>>(
      'Runtime.evaluate',
      { expression, awaitPromise: true, returnByValue: true, userGesture: true },
      sessionId,
    );
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? expression);
    return result.value;
  }

  /** Closes the browser. One that hangs as it ends is killed: nobody who quits waits for it. */
  async close(): Promise<void> {
    const killing = setTimeout(() => this.process.kill('SIGKILL'), CLOSING_MS);
    await this.send('Browser.close').catch(() => {});
    await this.ended;
    clearTimeout(killing);
  }

  #read(bytes: Buffer): void {
    let from = 0;
    for (let end = bytes.indexOf(0); end >= 0; end = bytes.indexOf(0, from)) {
      this.#partial.push(bytes.subarray(from, end));
      const message = Buffer.concat(this.#partial).toString();
      this.#partial = [];
      from = end + 1;
      this.#take(JSON.parse(message));
    }
    if (from < bytes.length) this.#partial.push(bytes.subarray(from));
  }

  #take(message: Message): void {
    if (message.id === undefined) {
      this.emit(message.method, message.params, message.sessionId);
      return;
    }
    const waiting = this.#waiting.get(message.id);
    this.#waiting.delete(message.id);
    if (message.error) waiting?.reject(new Error(`${waiting.method}: ${message.error.message}`));
    else waiting?.resolve(message.result as never);
  }

  #end(): void {
    if (this.#isGone) return;
    this.#isGone = true;
    const gone = new Error('The browser has ended');
    for (const { reject } of this.#waiting.values()) reject(gone);
    this.#waiting.clear();
    this.emit('gone');
  }
}

type Message =
  | { id: number; result?: unknown; error?: { message: string } }
  | { id?: undefined; method: string; params: object; sessionId?: string };

interface Evaluated<Value> {
  result: { value: Value };
  exceptionDetails?: { exception?: { description?: string } };
}
