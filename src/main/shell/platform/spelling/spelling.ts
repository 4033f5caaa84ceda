import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
import { mkdir, readFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { replaceFile } from '@main/basics/replaceFile';
import { changedThings } from '@shared/basics/differences';
import { binaryDictionary } from './binaryDictionary';

/** Browsers look for the dictionary under a name with the number that was current when they were made. */
const DICTIONARY_NAMES = [1, 2, 3].map((number) => `en-US-10-${number}.bdic`);
const OWN_WORDS = 'Custom Dictionary.txt';

/**
 * What the browser behind the windows takes for right: English, and the names of the cards. It reads
 * both when it starts.
 */
export class Spelling {
  readonly #words = new Set<string>();
  /** Every window asks again after every change, and mostly one card is new, or none. */
  #lastCards: readonly { name: string }[] = [];

  /** `profile` is the folder of that browser. */
  constructor(private readonly profile: string) {}

  /**
   * Before the browser starts. macOS and Windows check the spelling themselves; on Linux the browser
   * would fetch a dictionary from the web. When none can be written, the windows open without.
   */
  async prepare(): Promise<void> {
    if (this.isPrepared) return;
    await writeDictionaries(this.#dictionaries).catch((failure) =>
      logError('writing the dictionary', failure),
    );
  }

  /** One dictionary is written after the other: with the last all are there. */
  get isPrepared(): boolean {
    const isOurs = process.platform === 'linux';
    return !isOurs || existsSync(join(this.#dictionaries, DICTIONARY_NAMES.at(-1)!));
  }

  get #dictionaries(): string {
    return join(this.profile, 'Dictionaries');
  }

  /** A running browser can't be told: the words count from its next start on. */
  setCardWords(cards: readonly { name: string }[]): void {
    const { come } = changedThings(this.#lastCards, cards);
    this.#lastCards = cards;
    for (const { name } of come) {
      for (const [word] of name.matchAll(/[\p{L}'’]{3,}/gu)) this.#words.add(word);
    }
  }

  /** After the browser has ended, which writes the game master's own additions into the same file. */
  async save(): Promise<void> {
    const file = join(this.profile, 'Default', OWN_WORDS);
    const lines = (await readFile(file, 'utf8').catch(() => '')).split('\n');
    const known = lines.filter((line) => line && !line.startsWith('checksum_v1'));
    const all = new Set([...known, ...this.#words]);
    if (all.size === known.length) return;
    const list = `${[...all].sort().join('\n')}\n`;
    const checksum = createHash('md5').update(list).digest('hex');
    await mkdir(dirname(file), { recursive: true });
    await replaceFile(file, `${list}checksum_v1 = ${checksum}`);
  }
}

async function writeDictionaries(folder: string): Promise<void> {
  const { default: english } = await import('dictionary-en');
  const dictionary = binaryDictionary(text(english.aff), text(english.dic));
  await mkdir(folder, { recursive: true });
  for (const name of DICTIONARY_NAMES) await replaceFile(join(folder, name), dictionary);
}

const text = (bytes: Uint8Array) => Buffer.from(bytes).toString('utf8');
