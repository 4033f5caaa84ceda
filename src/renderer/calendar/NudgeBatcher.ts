/**
 * Folds quick presses of the clock's step buttons into few requests, with one on its way at a time.
 * The clock that was asked for shows at once; when a request fails, the stored one shows again.
 */
export class NudgeBatcher {
  /** The clock as asked for, in campaign minutes; null when nothing is waiting. */
  #target: number | null = null;
  /** What the last request of this burst brings the clock to. */
  #sent: number | null = null;
  #isFlying = false;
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

  shown = (): number => this.#target ?? this.settled();

  nudge(deltaMin: number): void {
    this.#target = Math.max(0, this.shown() + deltaMin);
    this.#tell();
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => void this.flush(), this.wait);
  }

  /** Sends what is waiting now. */
  async flush(): Promise<void> {
    clearTimeout(this.#timer);
    if (this.#isFlying || this.#target === null) return;
    while (this.#target !== null) {
      const target = this.#target;
      const deltaMin = target - (this.#sent ?? this.settled());
      if (deltaMin === 0) break;
      this.#isFlying = true;
      this.#sent = target;
      const answer = await this.send(deltaMin).catch(() => undefined);
      this.#isFlying = false;
      if (answer === undefined || answer === null) break;
    }
    this.#target = null;
    this.#sent = null;
    this.#tell();
  }

  #tell(): void {
    for (const listener of this.#listeners) listener();
  }
}
