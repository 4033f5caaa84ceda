import { type Change, changeBetween } from '@shared/shell/viewChanges';

/** How many answers a window keeps: more than it shows at a time. */
const PLACES = 40;

interface Sent {
  place: number;
  value: unknown;
}

/** So many questions are remembered that were asked once. */
const ASKED = 200;

/**
 * The answers that one window keeps, so that it need only be sent what changed of them. Nobody may change
 * an answer that was given: it is what the next one is compared with.
 */
export class SentAnswers {
  readonly #asked = new Set<string>();
  /** By question; the one that was asked last is at the end. */
  readonly #sent = new Map<string, Sent>();

  /**
   * Whether the window asks this not for the first time. What it shows is asked for after every change;
   * most of what is looked up is asked for once, and need not be kept.
   */
  isAskedAgain(question: string): boolean {
    if (this.#sent.has(question) || this.#asked.has(question)) return true;
    this.#asked.add(question);
    if (this.#asked.size > ASKED) this.#asked.delete(this.#asked.values().next().value!);
    return false;
  }

  /** What to send so that the window has this answer. */
  next(question: string, value: unknown): Sent | { place: number; change: Change } {
    const before = this.#sent.get(question);
    const place = before?.place ?? this.#freePlace();
    this.#sent.delete(question);
    this.#sent.set(question, { place, value });
    return before ? { place, change: changeBetween(before.value, value) } : { place, value };
  }

  /** When every place is taken, it's that of the question which was asked longest ago. */
  #freePlace(): number {
    if (this.#sent.size < PLACES) return this.#sent.size;
    const [question, { place }] = this.#sent.entries().next().value!;
    this.#sent.delete(question);
    return place;
  }
}
