import {
  type BigIntStats,
  closeSync,
  fstatSync,
  ftruncateSync,
  openSync,
  readSync,
  statSync,
} from 'node:fs';
import { renameAtOnce } from './flush';

/**
 * A file that is kept open, so that it can be told from another one that takes its place. On the
 * database itself it is to be closed only after SQLite: a process that closes a file gives up all its
 * locks on it.
 */
export class HeldFile {
  readonly #handle: number;
  #path: string;
  /** As it was when only we had written to it; `null` when nobody knows any more. */
  #known: BigIntStats | null;
  #isClosed = false;

  constructor(path: string, flags: 'r' | 'r+' = 'r') {
    this.#path = path;
    this.#handle = openSync(path, flags);
    this.#known = this.now();
  }

  get bytes(): number {
    return Number(this.#known?.size ?? 0);
  }

  /** Whether it still lies there. */
  isInPlace(): boolean {
    return look(this.#path)?.ino === this.now().ino;
  }

  /** Whether it still lies there, and nobody else has written to it. */
  isUntouched(): boolean {
    const [now, known] = [look(this.#path), this.#known];
    return (
      now !== undefined &&
      now.ino === known?.ino &&
      now.size === known.size &&
      now.mtimeNs === known.mtimeNs
    );
  }

  now(): BigIntStats {
    return fstatSync(this.#handle, { bigint: true });
  }

  /** What it is now, or was then, is as we wrote it. */
  trust(then = this.now()): void {
    this.#known = then;
  }

  distrust(): void {
    this.#known = null;
  }

  /** All that it holds, also when it lies elsewhere by now. */
  read(): Buffer {
    return this.readPart(0, Number(this.now().size));
  }

  /** So many bytes from there on, or fewer where it ends. */
  readPart(from: number, bytes: number): Buffer {
    const part = Buffer.allocUnsafe(bytes);
    let at = 0;
    for (let read = -1; read !== 0 && at < bytes; at += read) {
      read = readSync(this.#handle, part, at, bytes - at, from + at);
    }
    return part.subarray(0, at);
  }

  empty(): void {
    ftruncateSync(this.#handle);
  }

  rename(path: string): void {
    renameAtOnce(this.#path, path);
    this.#path = path;
  }

  close(): void {
    if (!this.#isClosed) closeSync(this.#handle);
    this.#isClosed = true;
  }
}

export const look = (path: string): BigIntStats | undefined =>
  statSync(path, { bigint: true, throwIfNoEntry: false });
