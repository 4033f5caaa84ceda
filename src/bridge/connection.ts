import type { AnswerEnvelope } from '@shared/basics/contract';
import type { EventName, Events } from '@shared/shell/events';
import { withChange } from '@shared/shell/viewChanges';
import { type Answering, MESSAGE_MAX_BYTES, pack, type Telling, unpack } from './wire';

const RETRY_MS = 300;
const LAST_RETRY_MS = 5000;
/** More than this a browser doesn't send on for a page that has gone. */
const LAST_WORDS_BYTES = 60_000;
/** A computer that wakes up needs a moment, too. */
const LOST_AFTER_MS = 1500;

/** The one connection of a window to the core. It opens itself again when it is lost. */
export class Connection {
  #socket!: WebSocket;
  #lastId = 0;
  #waiting = new Map<number, (answer: AnswerEnvelope) => void>();
  #unsent: (string | Uint8Array<ArrayBuffer>)[] = [];
  #listeners = new Map<string, Set<(value: never) => void>>();
  /** What came last of each event while nobody listened: the page was still being read. */
  #unheard = new Map<string, unknown>();
  /** Answers of which the core sends only the changes, by their place. */
  #kept: unknown[] = [];
  #wasOpen = false;
  /** When the connection went; null while there is one. */
  #lostAtMs: number | null = null;
  #page = Math.random().toString(36).slice(2);
  /** How much was said since the page began to go; null as long as it stays. */
  #lastBytes: number | null = null;

  constructor() {
    this.#open();
  }

  async ask(channel: string, input: unknown): Promise<AnswerEnvelope> {
    const id = ++this.#lastId;
    const message = pack({ id, channel: `cv:${channel}`, value: input });
    if (isTooLong(message)) {
      return { ok: false, error: 'That is too much to take in one go. Try it in smaller pieces.' };
    }
    return new Promise((resolve) => {
      this.#waiting.set(id, resolve);
      this.#send(message);
      this.#sendOn(message);
    });
  }

  on<Name extends EventName>(name: Name, listener: (value: Events[Name]) => void): () => void {
    const listeners = this.#listeners.get(name) ?? new Set();
    this.#listeners.set(name, listeners.add(listener));
    if (this.#unheard.has(name)) {
      const value = this.#unheard.get(name) as Events[Name];
      this.#unheard.delete(name);
      queueMicrotask(() => listener(value));
    }
    return () => listeners.delete(listener);
  }

  /** From now on the page may go at any moment, and what it sends with it. */
  speakLast(): void {
    this.#lastBytes ??= 0;
  }

  /** The core takes this for the end of the page. When the page stays, it connects again. */
  leave(): void {
    this.#socket.close();
  }

  #open(retryMs = RETRY_MS): void {
    const address = new URL('bridge', location.href);
    address.protocol = 'ws:';
    address.searchParams.set('page', this.#page);
    address.searchParams.set('route', location.hash.slice(1));
    this.#socket = new WebSocket(address);
    this.#socket.binaryType = 'arraybuffer';
    this.#kept = [];
    let nextRetryMs = Math.min(retryMs * 2, LAST_RETRY_MS);
    this.#socket.onopen = () => {
      nextRetryMs = RETRY_MS;
      this.#lostAtMs = null;
      this.#lastBytes = null;
      if (this.#wasOpen) this.#take({ event: 'cv:lost', value: null });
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
      void this.#tellLost();
      setTimeout(() => this.#open(nextRetryMs), retryMs);
    };
  }

  #send(message: string | Uint8Array<ArrayBuffer>): void {
    if (this.#socket.readyState === WebSocket.OPEN) this.#socket.send(message);
    else this.#unsent.push(message);
  }

  /**
   * The socket of a page that goes is cut off with what it still holds. So its last words are also sent by a
   * request of their own, which the browser brings to its end. The core hears them once.
   */
  #sendOn(message: string | Uint8Array<ArrayBuffer>): void {
    if (this.#lastBytes === null) return;
    const { size } = new Blob([message]);
    if (this.#lastBytes + size > LAST_WORDS_BYTES) return;
    this.#lastBytes += size;
    const request = { method: 'POST', body: message, keepalive: true };
    void fetch(`bridge?page=${this.#page}`, request).catch(() => {});
  }

  #take(message: unknown): void {
    const told = message as Answering | Telling;
    if ('event' in told) {
      const name = told.event.slice('cv:'.length);
      const listeners = this.#listeners.get(name);
      if (!listeners) this.#unheard.set(name, told.value);
      for (const listener of listeners ?? []) listener(told.value as never);
      return;
    }
    const answer = this.#read(told);
    this.#waiting.get(told.id)?.(answer);
    this.#waiting.delete(told.id);
  }

  /** What didn't change stays the very objects of last time, so whoever compares sees it at once. */
  #read(answer: Answering): AnswerEnvelope {
    if (!answer.ok) return { ok: false, error: answer.error };
    const value =
      'change' in answer ? withChange(this.#kept[answer.place], answer.change) : answer.value;
    if (answer.place !== undefined) this.#kept[answer.place] = value;
    return { ok: true, value };
  }

  async #tellLost(): Promise<void> {
    this.#lostAtMs ??= Date.now();
    if (Date.now() - this.#lostAtMs < LOST_AFTER_MS) return;
    // Another start has another secret: it answers, and lets this page in no more.
    const value = await fetch(location.href).then(
      () => 'restarted',
      () => 'ended',
    );
    if (this.#lostAtMs !== null) this.#take({ event: 'cv:lost', value });
  }

  #failWaiting(): void {
    const error = 'This page lost its connection to Corvane. Try again.';
    for (const resolve of this.#waiting.values()) resolve({ ok: false, error });
    this.#waiting.clear();
    this.#unsent = [];
  }
}

/** Counting bytes takes longer than sending them: it's only done where there may be too many. */
function isTooLong(message: string | Uint8Array<ArrayBuffer>): boolean {
  return message.length * 3 > MESSAGE_MAX_BYTES && new Blob([message]).size > MESSAGE_MAX_BYTES;
}
