import path from 'node:path';
import { JsonFile } from '@main/basics/jsonFile';
import type { LostText } from '@shared/shell/typedRequests';
import { z } from 'zod';
import type { Pages } from './pages';

/** By a place in a window, with the window before it. */
const Typed = z.record(
  z.string(),
  z.object({ window: z.string(), place: z.string(), campaign: z.string(), text: z.json() }),
);
type Typed = z.infer<typeof Typed>;

/**
 * `typed.json`: what is being typed in the windows, until it is stored. What a window leaves behind there
 * was lost in a crash or a power cut. A browser can't keep it: it writes its own memory only now and then.
 */
export class TypedTexts {
  readonly #file: JsonFile<typeof Typed>;

  constructor(
    userData: string,
    private readonly pages: Pages,
  ) {
    this.#file = new JsonFile(path.join(userData, 'typed.json'), Typed);
    // A note that is open elsewhere offers what was being written on it.
    pages.on('closed', async ({ id, gone }) => {
      await gone;
      const hasLost = Object.values(this.#file.value).some(({ window }) => window === id);
      if (hasLost) pages.send('changed', null, { except: id });
    });
  }

  /** Ends when it is on the disk. */
  keep(typed: Typed[string]): Promise<void> {
    return this.#file.change((all) => ({ ...all, [idOf(typed)]: typed }));
  }

  letGo(window: string, place: string): Promise<void> {
    return this.forget(idOf({ window, place }));
  }

  /** What was being typed in a campaign, in windows that are no longer there. */
  async lost(campaign: string): Promise<LostText[]> {
    const texts = Object.entries(this.#file.value).filter(([, text]) => text.campaign === campaign);
    const isGone = await Promise.all(texts.map(([, { window }]) => this.pages.isGone(window)));
    return texts
      .filter(([id], i) => isGone[i] && id in this.#file.value)
      .map(([id, { place, text }]) => ({ id, place, text }));
  }

  /** Hands a lost text to the window in which it is typed on. */
  async take(id: string, window: string): Promise<void> {
    const lost = this.#file.value[id];
    if (!lost) return;
    void this.forget(id);
    await this.keep({ ...lost, window });
  }

  async forget(id: string): Promise<void> {
    if (!(id in this.#file.value)) return;
    await this.#file.change(({ [id]: _, ...others }) => others);
  }

  written(): Promise<void> {
    return this.#file.written();
  }
}

const idOf = ({ window, place }: Pick<Typed[string], 'window' | 'place'>) => `${window} ${place}`;
