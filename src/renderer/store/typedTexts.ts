import { IS_WEB } from './site';

/*
 * What is being typed is also kept by the core, a moment after. It is needed only after a power cut or a
 * crash: every other way out of a text stores it.
 */

/** A web site is further away. */
const PAUSE_MS = IS_WEB ? 2000 : 500;
/** A long text takes a while to read: whoever writes on shouldn't feel it. */
const PAUSE_PER_READING = 20;

/** Reads what is typed at a place by now. */
type Read = () => unknown;

/** Since their text was kept last, these places were typed in. */
const changed = new Map<string, Read>();
let isKeeping = false;

/** To be called with every change of a text that is being typed. */
export function keepTyped(place: string, read: Read): void {
  changed.set(place, read);
  if (!isKeeping) void keepChanged();
}

/** Once the text is stored, or is to be forgotten. */
export function letGoTyped(place: string): void {
  changed.delete(place);
  void keep(place, null);
}

async function keepChanged(): Promise<void> {
  isKeeping = true;
  try {
    let readingMs = 0;
    while (changed.size > 0) {
      const pauseMs = Math.max(PAUSE_MS, readingMs * PAUSE_PER_READING);
      await new Promise((done) => setTimeout(done, pauseMs));
      const before = performance.now();
      const texts = [...changed];
      changed.clear();
      const keeping = texts.map(([place, read]) => keep(place, read()));
      readingMs = performance.now() - before;
      await Promise.all(keeping);
    }
  } finally {
    isKeeping = false; // one text that can't be kept costs no later one
  }
}

/** Whoever types is never told that it failed: the text itself is still there. */
const keep = (place: string, text: unknown): Promise<unknown> =>
  window.corvane.invoke('typed:keep', { place, text });
