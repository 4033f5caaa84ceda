const PAUSE_MS = 900;

interface PressedKey {
  key: string;
  ctrlKey: boolean;
  metaKey: boolean;
  altKey: boolean;
}

/**
 * Finds names by their first letters, typed one after the other. The same letter again and again
 * goes through all names that begin with it.
 */
export class TypeAhead {
  #typed = '';
  #lastAt = Number.NEGATIVE_INFINITY;

  /** Whether the key belongs to a name: a letter, or a blank while one is being typed. */
  takes({ key, ctrlKey, metaKey, altKey }: PressedKey, now = performance.now()): boolean {
    if ([...key].length !== 1 || ctrlKey || metaKey || altKey) return false;
    return key !== ' ' || now - this.#lastAt <= PAUSE_MS;
  }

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
}
