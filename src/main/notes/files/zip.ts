import { crc32, deflateRawSync, inflateRawSync } from 'node:zlib';
import { codeOf } from '@main/basics/replaceFile';
import { MB } from '@shared/basics/bytes';
import { TooMuch } from './tooMuch';

/* What Word files need of the ZIP format: a few entries, whole in memory. */

const ENTRY = 0x04034b50;
const LISTED = 0x02014b50;
const END = 0x06054b50;

const ENTRY_BYTES = 30;
const LISTED_BYTES = 46;
const END_BYTES = 22;
const LONGEST_COMMENT = 0xffff;

const VERSION = 20;
const UTF8_NAMES = 0x0800;
const STORED = 0;
const DEFLATED = 8;
/** 1 January 1980: the same content gives the same file. */
const DATE = 0x21;

export type ZipEntry = readonly [name: string, content: string | Uint8Array];

export function writeZip(entries: readonly ZipEntry[]): Buffer {
  const files: Buffer[] = [];
  const list: Buffer[] = [];
  let at = 0;
  for (const [entryName, entryContent] of entries) {
    const name = Buffer.from(entryName);
    const content = Buffer.from(entryContent as string);
    const packed = deflateRawSync(content);
    // Both headers say this of the entry, in the same order.
    const facts = fields(
      [2, VERSION],
      [2, UTF8_NAMES],
      [2, DEFLATED],
      [2, 0],
      [2, DATE],
      [4, crc32(content)],
      [4, packed.length],
      [4, content.length],
      [2, name.length],
      [2, 0],
    );
    const file = Buffer.concat([fields([4, ENTRY]), facts, name, packed]);
    const place = fields([2, 0], [2, 0], [2, 0], [4, 0], [4, at]);
    list.push(fields([4, LISTED], [2, VERSION]), facts, place, name);
    files.push(file);
    at += file.length;
  }
  const listed = Buffer.concat(list);
  const count = entries.length;
  const end = fields([4, END], [2, 0], [2, 0], [2, count], [2, count], [4, listed.length], [4, at]);
  return Buffer.concat([...files, listed, end, fields([2, 0])]);
}

function fields(...all: [bytes: 2 | 4, value: number][]): Buffer {
  const buffer = Buffer.alloc(all.reduce((sum, [bytes]) => sum + bytes, 0));
  all.reduce((at, [bytes, value]) => buffer.writeUIntLE(value, at, bytes), 0);
  return buffer;
}

/**
 * Reads entries as long as all of them together unpack to no more than `mostMb`: a million bytes can hold a
 * thousand times as many, to bring down whoever unpacks them.
 */
export class ZipReader {
  #left: number;

  constructor(
    private readonly archive: Buffer,
    private readonly mostMb: number,
  ) {
    this.#left = mostMb * MB;
  }

  /** The content of the entry with exactly this name, or null when there is none. */
  read(name: string): Buffer | null {
    try {
      const entry = listedEntries(this.archive).find((listed) => listed.name === name);
      const content = entry && unpack(this.archive, entry, this.#left);
      this.#left -= content?.length ?? 0;
      return content ?? null;
    } catch (cause) {
      if (codeOf(cause) === 'ERR_BUFFER_TOO_LARGE') {
        throw new TooMuch(`unpacks to over ${this.mostMb} MB`, { cause });
      }
      // A header that leads out of the file.
      if (cause instanceof RangeError) throw new Error(DAMAGED, { cause });
      throw cause;
    }
  }
}

/** Tells contents apart without unpacking them; null when there is no such entry. */
export function zipEntryMark(archive: Buffer, name: string): string | null {
  const entry = listedEntries(archive).find((listed) => listed.name === name);
  return entry ? `${entry.crc.toString(16).padStart(8, '0')}-${entry.bytes}` : null;
}

const DAMAGED = 'The archive directory is damaged';

interface ListedEntry {
  name: string;
  method: number;
  crc: number;
  bytes: number;
  packedBytes: number;
  at: number;
}

function listedEntries(archive: Buffer): ListedEntry[] {
  const end = endOf(archive);
  const count = archive.readUInt16LE(end + 10);
  let at = archive.readUInt32LE(end + 16);
  return Array.from({ length: count }, () => {
    if (archive.readUInt32LE(at) !== LISTED) throw new Error(DAMAGED);
    const nameAt = at + LISTED_BYTES;
    const nameEnd = nameAt + archive.readUInt16LE(at + 28);
    const entry = {
      name: archive.toString('utf8', nameAt, nameEnd),
      method: archive.readUInt16LE(at + 10),
      crc: archive.readUInt32LE(at + 16),
      bytes: archive.readUInt32LE(at + 24),
      packedBytes: archive.readUInt32LE(at + 20),
      at: archive.readUInt32LE(at + 42),
    };
    at = nameEnd + archive.readUInt16LE(at + 30) + archive.readUInt16LE(at + 32);
    return entry;
  });
}

function endOf(archive: Buffer): number {
  const last = archive.length - END_BYTES;
  for (let at = last; at >= Math.max(0, last - LONGEST_COMMENT); at--) {
    if (archive.readUInt32LE(at) === END) return at;
  }
  throw new Error('This file is not a zip archive (or it is damaged)');
}

function unpack(
  archive: Buffer,
  { name, method, packedBytes, at }: ListedEntry,
  mostBytes: number,
): Buffer {
  const start = at + ENTRY_BYTES + archive.readUInt16LE(at + 26) + archive.readUInt16LE(at + 28);
  if (start + packedBytes > archive.length) throw new Error(DAMAGED);
  const packed = archive.subarray(start, start + packedBytes);
  if (method === STORED) return packed;
  if (method !== DEFLATED) throw new Error(`Unsupported compression in ${name}`);
  try {
    return inflateRawSync(packed, { maxOutputLength: Math.max(1, mostBytes) });
  } catch (cause) {
    if (codeOf(cause) === 'ERR_BUFFER_TOO_LARGE') throw cause;
    throw new Error(`${name} is damaged`, { cause });
  }
}
