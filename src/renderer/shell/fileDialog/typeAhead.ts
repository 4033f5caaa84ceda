const PAUSE_MS = 900;

/**
 * Finds names by their first letters, typed one after the other. The same letter again and again
 * goes through all names that begin with it.
 */
export class TypeAhead {
  #typed = '';
  #lastAt = Number.NEGATIVE_INFINITY;

  /** The place of the name that is meant, or -1. `at` is the place of the present one. */
  press(key: string, names: string[], at: number, now = performance.now()): number {
    if (now - this.#lastAt > PAUSE_MS) this.#typed = '';
    this.#lastAt = now;
    this.#typed += key.toLowerCase();

    const isOneLetter = [...this.#typed].every((letter) => letter === this.#typed[0]);
    const wanted = isOneLetter ? this.#typed[0]! : this.#typed;
    const from = isOneLetter ? at + 1 : Math.max(at, 0);
    const places = names.map((_, i) => (from + i) % names.length);
    return places.find((i) => names[i]!.toLowerCase().startsWith(wanted)) ?? -1;
  }

  /** Whether a blank would belong to a name that is being typed. */
  isTyping(now = performance.now()): boolean {
    return now - this.#lastAt <= PAUSE_MS;
  }
}
