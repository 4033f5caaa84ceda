import { type Change, changeBetween } from '@shared/shell/viewChanges';

/** How many answers a window keeps: more than it shows at a time. */
const PLACES = 40;

interface Sent {
  place: number;
  value: unknown;
}

/** The answers that one window keeps, so that it need only be sent what changed of them. */
export class SentAnswers {
  /** By question; the one that was asked last is at the end. */
  readonly #sent = new Map<string, Sent>();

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
