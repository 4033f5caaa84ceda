/** One place where a text changed: after `keep` equal characters, `cut` became `put`. */
export type TextEdit = [keep: number, cut: string, put: string];

/** How far apart two texts are looked at to find where they go on alike. */
const BLOCK = 32;
/** After so many blocks without anything alike the rest counts as rewritten. */
const MOST_BLOCKS = 200;

/** What turns one text into the other; a few characters when little changed in a long text. */
export function editsBetween(from: string, to: string): TextEdit[] {
  const edits: TextEdit[] = [];
  let [i, j] = [0, 0];
  while (i < from.length || j < to.length) {
    const keep = alike(from, i, to, j);
    i += keep;
    j += keep;
    if (i === from.length && j === to.length) break;
    const [nextI, nextJ] = nextAlike(from, i, to, j);
    edits.push([keep, from.slice(i, nextI), to.slice(j, nextJ)]);
    [i, j] = [nextI, nextJ];
  }
  return edits;
}

function alike(from: string, i: number, to: string, j: number): number {
  let length = 0;
  while (i + length < from.length && from.charCodeAt(i + length) === to.charCodeAt(j + length)) {
    length++;
  }
  return length;
}

/** The nearest places from which both texts go on alike; their ends when there are none. */
function nextAlike(from: string, i: number, to: string, j: number): [number, number] {
  let [nextI, nextJ] = [from.length, to.length];
  const last = Math.min(to.length - BLOCK, j + BLOCK * MOST_BLOCKS);
  for (let at = j; at <= last && at - j < nextI - i + (nextJ - j); at += BLOCK) {
    const found = from.indexOf(to.slice(at, at + BLOCK), i);
    if (found >= 0 && found + at < nextI + nextJ) [nextI, nextJ] = [found, at];
  }
  while (nextI > i && nextJ > j && from.charCodeAt(nextI - 1) === to.charCodeAt(nextJ - 1)) {
    nextI--;
    nextJ--;
  }
  return [nextI, nextJ];
}

/** The text with the edits made; null when it is not the text they were made for. */
export function withEdits(text: string, edits: TextEdit[]): string | null {
  let result = '';
  let at = 0;
  for (const [keep, cut, put] of edits) {
    const from = at + keep;
    if (!text.startsWith(cut, from)) return null;
    result += text.slice(at, from) + put;
    at = from + cut.length;
  }
  return result + text.slice(at);
}

export function reversedEdits(edits: TextEdit[]): TextEdit[] {
  return edits.map(([keep, cut, put]) => [keep, put, cut]);
}
