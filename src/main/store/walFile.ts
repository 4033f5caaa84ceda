import type { HeldFile } from './heldFile';

const HEADER = 32;
const FRAME_HEADER = 24;
/** The checksums of these files are made of words with the lower byte first; of others with the higher. */
const LOWER_FIRST = 0x377f0682;
const HIGHER_FIRST = 0x377f0683;

interface Wal {
  /** The edited pages by their numbers, as the last edit left them. */
  pages: Map<number, Buffer>;
  /** How many pages the database has with them. */
  pageCount: number;
  /** Every version of the first page. */
  firstPages: Buffer[];
  /** Whether nothing is missing or damaged up to its end. */
  isWhole: boolean;
}

/**
 * Reads what SQLite keeps beside a database: the edits that aren't in the file itself yet. Only those
 * that were finished count, and none after a damaged one.
 */
export function readWal(wal: Buffer): Wal {
  const read: Wal = { pages: new Map(), pageCount: 0, firstPages: [], isWhole: wal.length === 0 };
  if (wal.length < HEADER) return read;
  const magic = wal.readUInt32BE(0);
  if (magic !== LOWER_FIRST && magic !== HIGHER_FIRST) return read;
  const pageSize = wal.readUInt32BE(8);
  const salt = wal.subarray(16, 24);
  const sum = new Checksum(magic === LOWER_FIRST);
  sum.add(wal, 0, 24);
  if (pageSize < 512 || !sum.isAt(wal, 24)) return read;

  let edited: [number, Buffer][] = [];
  let at = HEADER;
  for (; at + FRAME_HEADER + pageSize <= wal.length; at += FRAME_HEADER + pageSize) {
    const start = at + FRAME_HEADER;
    sum.add(wal, at, at + 8);
    sum.add(wal, start, start + pageSize);
    if (!salt.equals(wal.subarray(at + 8, at + 16)) || !sum.isAt(wal, at + 16)) return read;
    edited.push([wal.readUInt32BE(at), wal.subarray(start, start + pageSize)]);
    const pageCount = wal.readUInt32BE(at + 4);
    if (pageCount === 0) continue; // the edit goes on
    for (const [number, page] of edited) {
      read.pages.set(number, page);
      if (number === 1) read.firstPages.push(page);
    }
    read.pageCount = pageCount;
    edited = [];
  }
  read.isWhole = at === wal.length && edited.length === 0;
  return read;
}

/** A database with the edits that are kept beside it. */
export function withEdits(file: Buffer, { pages, pageCount }: Wal): Buffer {
  const [first] = pages.values();
  if (!first) return file;
  const whole = Buffer.alloc(pageCount * first.length);
  file.copy(whole);
  for (const [number, page] of pages) page.copy(whole, (number - 1) * first.length);
  return whole;
}

/**
 * Whether a file holds these edits, and still ends as it did: where it was cut while they were written
 * into it, the rest of it is gone, or zeros up to the next edit. Also false for a whole file whose
 * last byte happens to be one.
 */
export function surelyHolds(file: HeldFile, { pages, pageCount }: Wal): boolean {
  const [first] = pages.values();
  if (!first) return true;
  const size = first.length;
  for (const [number, page] of pages) {
    if (number <= pageCount && !file.readPart((number - 1) * size, size).equals(page)) return false;
  }
  let last = pageCount;
  while (pages.has(last)) last--;
  return last === 0 || (file.readPart(last * size - 1, 1)[0] ?? 0) !== 0;
}

/** SQLite's own: each part also depends on all before it. */
class Checksum {
  #first = 0;
  #second = 0;

  constructor(private readonly isLowerFirst: boolean) {}

  add(bytes: Buffer, from: number, to: number): void {
    const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
    let [first, second] = [this.#first, this.#second];
    for (let at = from; at < to; at += 8) {
      first = (first + view.getUint32(at, this.isLowerFirst) + second) | 0;
      second = (second + view.getUint32(at + 4, this.isLowerFirst) + first) | 0;
    }
    this.#first = first;
    this.#second = second;
  }

  isAt(bytes: Buffer, at: number): boolean {
    return (
      this.#first >>> 0 === bytes.readUInt32BE(at) &&
      this.#second >>> 0 === bytes.readUInt32BE(at + 4)
    );
  }
}
