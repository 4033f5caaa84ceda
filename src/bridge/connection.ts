import type { AnswerEnvelope } from '@shared/shell/contract';
import type { EventName, Events } from '@shared/shell/events';
import { type Answering, type Asking, MESSAGE_MAX_BYTES, pack, type Telling, unpack } from './wire';

const RETRY_MS = 300;
/** How many answers to repeated questions a window holds on to. */
const KEPT_ANSWERS = 40;

interface Kept {
  tag: number;
  value: unknown;
}

/** The one connection of a window to the core. It opens itself again when it is lost. */
export class Connection {
  #socket!: WebSocket;
  #lastId = 0;
  #waiting = new Map<number, (answer: Answering) => void>();
  #unsent: (string | Uint8Array<ArrayBuffer>)[] = [];
  #listeners = new Map<string, Set<(value: never) => void>>();
  #kept = new Map<string, Kept>();
  #page = Math.random().toString(36).slice(2);

  constructor() {
    this.#open();
  }

  async ask(channel: string, input: unknown): Promise<AnswerEnvelope> {
    const question = `${channel} ${typeof input === 'string' ? input : JSON.stringify(input)}`;
    const kept = question.length < 1000 ? this.#kept.get(question) : undefined;
    const id = ++this.#lastId;
    const asking: Asking = { id, channel: `cv:${channel}`, value: input, have: kept?.tag };

    const message = pack(asking);
    if (message.length > MESSAGE_MAX_BYTES) {
      return { ok: false, error: 'That is too much to take in one go. Try it in smaller pieces.' };
    }
    const answer = await new Promise<Answering>((resolve) => {
      this.#waiting.set(id, resolve);
      this.#send(message);
    });

    if (!answer.ok) return { ok: false, error: answer.error };
    // The very object of last time, so whoever compares sees at once that nothing changed.
    if ('same' in answer) return { ok: true, value: kept?.value };
    if (answer.tag !== undefined) this.#keep(question, { tag: answer.tag, value: answer.value });
    return { ok: true, value: answer.value };
  }

  on<Name extends EventName>(name: Name, listener: (value: Events[Name]) => void): () => void {
    const listeners = this.#listeners.get(name) ?? new Set();
    this.#listeners.set(name, listeners.add(listener));
    return () => listeners.delete(listener);
  }

  #open(): void {
    const address = new URL('/bridge', location.href);
    address.protocol = 'ws:';
    address.searchParams.set('page', this.#page);
    address.searchParams.set('route', location.hash.slice(1));
    this.#socket = new WebSocket(address);
    this.#socket.binaryType = 'arraybuffer';
    this.#socket.onopen = () => {
      for (const message of this.#unsent.splice(0)) this.#socket.send(message);
    };
    this.#socket.onmessage = ({ data }) => {
      this.#take(unpack(typeof data === 'string' ? data : new Uint8Array(data)));
    };
    this.#socket.onclose = () => {
      this.#failWaiting();
      setTimeout(() => this.#open(), RETRY_MS);
    };
  }

  #send(message: string | Uint8Array<ArrayBuffer>): void {
    if (this.#socket.readyState === WebSocket.OPEN) this.#socket.send(message);
    else this.#unsent.push(message);
  }

  #take(message: unknown): void {
    const told = message as Answering | Telling;
    if ('event' in told) {
      const listeners = this.#listeners.get(told.event.slice('cv:'.length)) ?? [];
      for (const listener of listeners) listener(told.value as never);
      return;
    }
    this.#waiting.get(told.id)?.(told);
    this.#waiting.delete(told.id);
  }

  #failWaiting(): void {
    const error = 'Corvane stopped before it could answer. Start it again.';
    for (const [id, resolve] of this.#waiting) resolve({ id, ok: false, error });
    this.#waiting.clear();
    this.#unsent = [];
  }

  #keep(question: string, kept: Kept): void {
    if (question.length >= 1000) return;
    this.#kept.delete(question);
    this.#kept.set(question, kept);
    const [oldest] = this.#kept.keys();
    if (this.#kept.size > KEPT_ANSWERS && oldest !== undefined) this.#kept.delete(oldest);
  }
}
