import type { AnswerEnvelope } from '@shared/shell/contract';
import type { EventName, Events } from '@shared/shell/events';
import { type Answering, type Asking, MESSAGE_MAX_BYTES, pack, type Telling, unpack } from './wire';

const RETRY_MS = 300;
const LAST_RETRY_MS = 5000;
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
  #wasOpen = false;
  #page = Math.random().toString(36).slice(2);

  constructor() {
    this.#open();
  }

  async ask(channel: string, input: unknown): Promise<AnswerEnvelope> {
    const question = questionOf(channel, input);
    const kept = question === null ? undefined : this.#kept.get(question);
    const id = ++this.#lastId;
    const asking: Asking = { id, channel: `cv:${channel}`, value: input, have: kept?.tag };

    const message = pack(asking);
    if (new Blob([message]).size > MESSAGE_MAX_BYTES) {
      return { ok: false, error: 'That is too much to take in one go. Try it in smaller pieces.' };
    }
    const answer = await new Promise<Answering>((resolve) => {
      this.#waiting.set(id, resolve);
      this.#send(message);
    });

    if (!answer.ok) return { ok: false, error: answer.error };
    // The very object of last time, so whoever compares sees at once that nothing changed.
    if ('same' in answer) return { ok: true, value: kept?.value };
    if (question !== null && answer.tag !== undefined) {
      this.#keep(question, { tag: answer.tag, value: answer.value });
    }
    return { ok: true, value: answer.value };
  }

  on<Name extends EventName>(name: Name, listener: (value: Events[Name]) => void): () => void {
    const listeners = this.#listeners.get(name) ?? new Set();
    this.#listeners.set(name, listeners.add(listener));
    return () => listeners.delete(listener);
  }

  /** The core takes this for the end of the page. When the page stays, it connects again. */
  leave(): void {
    this.#socket.close();
  }

  #open(retryMs = RETRY_MS): void {
    const address = new URL('/bridge', location.href);
    address.protocol = 'ws:';
    address.searchParams.set('page', this.#page);
    address.searchParams.set('route', location.hash.slice(1));
    this.#socket = new WebSocket(address);
    this.#socket.binaryType = 'arraybuffer';
    let nextRetryMs = Math.min(retryMs * 2, LAST_RETRY_MS);
    this.#socket.onopen = () => {
      nextRetryMs = RETRY_MS;
      for (const message of this.#unsent.splice(0)) this.#socket.send(message);
      // Nobody told this window what has happened in between.
      if (this.#wasOpen) this.#take({ event: 'cv:changed', value: null });
      this.#wasOpen = true;
    };
    this.#socket.onmessage = ({ data }) => {
      this.#take(unpack(typeof data === 'string' ? data : new Uint8Array(data)));
    };
    this.#socket.onclose = () => {
      this.#failWaiting();
      setTimeout(() => this.#open(nextRetryMs), retryMs);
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
    this.#kept.delete(question);
    this.#kept.set(question, kept);
    const [oldest] = this.#kept.keys();
    if (this.#kept.size > KEPT_ANSWERS && oldest !== undefined) this.#kept.delete(oldest);
  }
}

/** Names a question that a window may ask again and again; null for one that carries more. */
function questionOf(channel: string, input: unknown): string | null {
  const isShort = (value: unknown) => typeof value !== 'object' && String(value).length < 200;
  const parts = typeof input === 'object' ? Object.values(input ?? {}) : [input];
  return parts.every(isShort) ? `${channel} ${JSON.stringify(input)}` : null;
}
