/**
 * Folds quick presses of the clock's step buttons into few requests, with one on its way at a time.
 * The clock that was asked for shows at once; when a request fails, the stored one shows again.
 */
export class NudgeBatcher {
  /** Minutes that no request has taken yet. They stay what was pressed when something else moves the clock. */
  #waiting = 0;
  /** What the request on its way brings the clock to. */
  #coming: number | null = null;
  #timer: ReturnType<typeof setTimeout> | undefined;
  readonly #listeners = new Set<() => void>();

  /**
   * `send` moves the clock by so many minutes, and answers nothing after a failure. `settled` is the
   * clock as last confirmed. A burst ends `wait` milliseconds after its last press.
   */
  constructor(
    private readonly send: (deltaMin: number) => Promise<number | null | undefined>,
    private readonly settled: () => number,
    private readonly wait = 300,
  ) {}

  /** Answers the function that ends the subscription. */
  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  };

  shown = (): number => Math.max(0, this.#base() + this.#waiting);

  nudge(deltaMin: number): void {
    this.#waiting = Math.max(0, this.shown() + deltaMin) - this.#base();
    this.#tell();
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => void this.flush(), this.wait);
  }

  /** Sends what is waiting now. */
  async flush(): Promise<void> {
    clearTimeout(this.#timer);
    if (this.#coming !== null) return;
    while (this.#waiting !== 0) {
      const deltaMin = this.#waiting;
      this.#coming = this.shown();
      this.#waiting = 0;
      const answer = await this.send(deltaMin).catch(() => undefined);
      this.#coming = null;
      if (answer === undefined || answer === null) this.#waiting = 0;
    }
    this.#tell();
  }

  #base = (): number => this.#coming ?? this.settled();

  #tell(): void {
    for (const listener of this.#listeners) listener();
  }
}
