/**
 * Writes a file that changes often. What changes while it is being written is written once more after
 * that, all together.
 */
export class NewestWriting {
  #running: Promise<void> = Promise.resolve();
  #waiting: Promise<void> | null = null;

  /** `write` writes what is newest at the time. */
  constructor(private readonly write: () => Promise<void>) {}

  /** Ends when what is there now is on the disk. */
  start(): Promise<void> {
    this.#waiting ??= this.#running
      .catch(() => {})
      .then(() => {
        this.#waiting = null;
        this.#running = this.write();
        return this.#running;
      });
    return this.#waiting;
  }

  /** Ends when everything so far is on the disk, or could not be written. */
  async over(): Promise<void> {
    await (this.#waiting ?? this.#running).catch(() => {});
  }
}
