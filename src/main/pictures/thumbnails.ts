import { createHash } from 'node:crypto';
import { mkdir, stat } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { isThere } from '@main/basics/folders';
import { openPicture, SwollenPicture } from '@main/basics/openPicture';
import { kindAt } from '@main/basics/plainFile';
import { replaceFile } from '@main/basics/replaceFile';

/** A board full of cards asks for all its pictures at once; other files are read in between. */
const AT_A_TIME = 2;

/** Smaller copies of pictures, made when they are first asked for and kept on the disk. */
export class Thumbnails {
  readonly #making = new Map<string, Promise<string | null>>();
  readonly #queue: (() => void)[] = [];
  #running = 0;

  constructor(private readonly folder: string) {}

  /**
   * The file of a copy whose longer side is `size` pixels, or the picture itself when it is no larger than
   * that, or can't be read. Null for one that would fill the memory of whoever opens it.
   */
  async of(file: string, size: number): Promise<string | null> {
    const found = await stat(file).catch(() => null);
    if (!found?.isFile()) return file;
    const state = `${file}|${found.size}|${found.mtimeMs}|${size}`;
    const copy = join(this.folder, createHash('sha1').update(state).digest('hex'));
    const kinds = isPng(file) ? ['.png'] : ['.jpg', '.png'];
    return (await firstThere(kinds.map((kind) => copy + kind))) ?? this.#makeOnce(file, size, copy);
  }

  #makeOnce(file: string, size: number, copy: string): Promise<string | null> {
    const running = this.#making.get(copy);
    if (running) return running;
    const making = this.#inTurn(() => this.#make(file, size, copy)).finally(() => {
      this.#making.delete(copy);
    });
    this.#making.set(copy, making);
    return making;
  }

  async #make(file: string, size: number, copy: string): Promise<string | null> {
    try {
      const picture = await openPicture(file);
      const { width, height, hasAlpha } = await picture.metadata();
      if (Math.max(width, height) <= size) return file;
      const small = picture.autoOrient().resize(size, size, { fit: 'inside' });
      // A token cut out of its background has to stay cut out.
      const kind = hasAlpha || isPng(file) ? '.png' : '.jpg';
      const bytes = await (kind === '.png' ? small.png() : small.jpeg({ quality: 90 })).toBuffer();
      await mkdir(this.folder, { recursive: true });
      await replaceFile(copy + kind, bytes);
      return copy + kind;
    } catch (failure) {
      logError(`making a thumbnail of ${file}`, failure);
      return failure instanceof SwollenPicture ? null : file;
    }
  }

  async #inTurn<T>(work: () => Promise<T>): Promise<T> {
    if (this.#running >= AT_A_TIME) await new Promise<void>((go) => this.#queue.push(go));
    this.#running++;
    try {
      return await work();
    } finally {
      this.#running--;
      this.#queue.shift()?.();
    }
  }
}

export async function isPicture(file: string): Promise<boolean> {
  if (kindAt(file) !== 'file') return false;
  return openPicture(file).then(
    () => true,
    () => false,
  );
}

const isPng = (file: string) => extname(file).toLowerCase() === '.png';

async function firstThere(files: string[]): Promise<string | null> {
  for (const file of files) {
    if (await isThere(file)) return file;
  }
  return null;
}
