import { createHash } from 'node:crypto';

/**
 * Writes a Hunspell dictionary the way browsers of the Chromium family read it: little endian, a
 * header with a digest, the word rules as text, then the words as a tree of letters.
 *
 *   "BDic", version 2.0, where the rules begin, where the words begin, MD5 of all that follows
 */
export function binaryDictionary(rulesText: string, wordsText: string): Buffer {
  const groups = new FlagGroups();
  const words = readWords(wordsText, groups);
  const rules = writeRules(rulesText, groups);
  const wordsAt = HEADER_BYTES + rules.byteLength;
  const tree = writeNode(words, 0, wordsAt);

  const header = Buffer.alloc(HEADER_BYTES);
  header.write('BDic');
  header.writeUInt16LE(2, 4);
  header.writeUInt32LE(HEADER_BYTES, 8);
  header.writeUInt32LE(wordsAt, 12);
  createHash('md5').update(rules).update(tree).digest().copy(header, 16);
  return Buffer.concat([header, rules, tree]);
}

const HEADER_BYTES = 32;
const RULES_HEADER_BYTES = 16;

/** Flags that stand together behind words, such as "MDRS"; words name them by number from 1. */
class FlagGroups {
  readonly #numbers = new Map<string, number>();

  numberOf(flags: string): number {
    const number = this.#numbers.get(flags) ?? this.#numbers.size + 1;
    this.#numbers.set(flags, number);
    return number;
  }

  get lines(): string[] {
    const groups = [...this.#numbers.keys()];
    return [`AF ${groups.length}`, ...groups.map((flags) => `AF ${flags}`)];
  }
}

interface Word {
  letters: Buffer;
  /** Numbers of flag groups; none stands for a word without flags. */
  groups: number[];
}

function readWords(text: string, groups: FlagGroups): Word[] {
  const found = new Map<string, number[]>();
  for (const line of text.split('\n').slice(1)) {
    const [, word, flags] = /^([^/\s]+)(?:\/(\S+))?/.exec(line) ?? [];
    if (!word) continue;
    found.set(word, [...(found.get(word) ?? []), flags ? groups.numberOf(flags) : 0]);
  }
  return [...found]
    .map(([word, numbers]) => ({ letters: Buffer.from(word), groups: numbers }))
    .sort((a, b) => Buffer.compare(a.letters, b.letters));
}

function writeRules(text: string, groups: FlagGroups): Buffer {
  const lines = text.split('\n').map((line) => line.replace(/#.*/, '').trim().replace(/\s+/g, ' '));
  const isAffix = (line: string) => /^[SP]FX /.test(line);
  const replacements = lines.filter((line) => line.startsWith('REP ')).slice(1);
  const others = lines.filter((line) => line && !isAffix(line) && !/^(REP|SET) /.test(line));
  // An ending can have flags of its own, which are numbered like those of the words.
  const affixes = lines
    .filter(isAffix)
    .map((line) => line.replace(/\/(\S+)/, (_, flags) => `/${groups.numberOf(flags)}`));

  const tables = [
    groups.lines,
    affixes,
    replacements.flatMap((line) => line.slice('REP '.length).replaceAll('_', ' ').split(' ', 2)),
    others,
  ].map((table) => Buffer.from(`${table.map((entry) => `${entry}\0`).join('')}\0`));

  const header = Buffer.alloc(RULES_HEADER_BYTES);
  let at = HEADER_BYTES + RULES_HEADER_BYTES;
  tables.forEach((table, i) => {
    header.writeUInt32LE(at, i * 4);
    at += table.byteLength;
  });
  return Buffer.concat([header, ...tables]);
}

/** Words with the same first `depth` letters. `at` is where the node will lie in the file. */
function writeNode(words: Word[], depth: number, at: number): Buffer {
  const [first] = words;
  if (words.length === 1) return writeLeaf(first!.groups, first!.letters.subarray(depth));

  const branches = byLetter(words, depth);
  const write: Write = ({ letter, words: branch }, where) =>
    letter === 0 ? writeLeaf(branch[0]!.groups) : writeNode(branch, depth + 1, where);
  if (words.length > MAX_SMALL) return writeTable(branches, write, at);
  return branches.length > MAX_LIST ? writeTable(branches, write) : writeList(branches, write);
}

type Write = (branch: Branch, where: number) => Buffer;

/** So many words surely fit into the 64 KB that two bytes can point into. */
const MAX_SMALL = 1000;
const MAX_LIST = 15;

interface Branch {
  letter: number;
  words: Word[];
}

/** A word that ends here stands under the letter 0. */
function byLetter(words: Word[], depth: number): Branch[] {
  const branches: Branch[] = [];
  for (const word of words) {
    const letter = word.letters[depth] ?? 0;
    const last = branches.at(-1);
    if (last?.letter === letter) last.words.push(word);
    else branches.push({ letter, words: [word] });
  }
  return branches;
}

/** The end of a word: 13 bits for its first flags, then the letters that no other word shares. */
function writeLeaf(groups: number[], rest: Buffer = Buffer.alloc(0)): Buffer {
  const [first = 0, ...more] = groups;
  const kind = (rest.length > 0 ? 0x4000 : 0) | (more.length > 0 ? 0x2000 : 0);
  const head = Buffer.alloc(2);
  head.writeUInt16BE(kind | first);
  const tail = Buffer.alloc(more.length > 0 ? more.length * 2 + 2 : 0, 0xff);
  more.forEach((group, i) => {
    tail.writeUInt16LE(group, i * 2);
  });
  return Buffer.concat([head, rest, Buffer.alloc(rest.length > 0 ? 1 : 0), tail]);
}

/** A few letters, each with the way to its branch from the end of the list. */
function writeList(branches: Branch[], write: Write): Buffer {
  const list = Buffer.alloc(1 + branches.length * 3);
  list[0] = 0xf0 | branches.length;
  const parts: Buffer[] = [list];
  let way = 0;
  branches.forEach((branch, i) => {
    const part = write(branch, 0);
    list[1 + i * 3] = branch.letter;
    list.writeUInt16LE(way, 2 + i * 3);
    way += part.byteLength;
    parts.push(part);
  });
  return Buffer.concat(parts);
}

/**
 * A place for each letter from the first to the last, and one for 0 before them. It holds where the
 * branch lies in the file or, without `at`, the way to it from the start of the table.
 */
function writeTable(branches: Branch[], write: Write, at?: number): Buffer {
  const hasEnd = branches[0]!.letter === 0;
  const from = branches[hasEnd ? 1 : 0]!.letter;
  const count = branches.at(-1)!.letter - from + 1;
  const placeBytes = at === undefined ? 2 : 4;
  const table = Buffer.alloc(3 + (count + Number(hasEnd)) * placeBytes);
  table[0] = 0xc0 | (at === undefined ? 0 : 2) | Number(hasEnd);
  table[1] = from;
  table[2] = count;

  const parts: Buffer[] = [table];
  let where = (at ?? 0) + table.byteLength;
  for (const branch of branches) {
    const place = branch.letter === 0 ? 0 : branch.letter - from + Number(hasEnd);
    table.writeUIntLE(where, 3 + place * placeBytes, placeBytes);
    const part = write(branch, where);
    parts.push(part);
    where += part.byteLength;
  }
  return Buffer.concat(parts);
}
