/**
 * Finds again what a campaign keeps: a symbol that its file declares, so that nobody gets what somebody
 * else keeps. Where there is one for each board or card, its id comes along.
 */
export type KeptKey = symbol | readonly [what: symbol, id: string];

/** What is kept, by such keys. */
export class KeptByKey<Value> {
  readonly #values = new Map<symbol, Map<string, Value>>();

  get(key: KeptKey): Value | undefined {
    const [what, id] = partsOf(key);
    return this.#values.get(what)?.get(id);
  }

  set(key: KeptKey, value: Value): void {
    const [what, id] = partsOf(key);
    const ofAll = this.#values.get(what);
    if (ofAll) ofAll.set(id, value);
    else this.#values.set(what, new Map([[id, value]]));
  }

  clear(): void {
    this.#values.clear();
  }
}

const partsOf = (key: KeptKey) => (typeof key === 'symbol' ? ([key, ''] as const) : key);
