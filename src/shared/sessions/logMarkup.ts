import { type Block, isHeading, type Run } from '@shared/notes/blocks';

/*
 * Notes in the session log are plain text with a few marks: **bold**, __underlined__ and *italic*
 * words, "- " and "1. " for the items of lists, "# " for headings.
 */

type Style = 'bold' | 'underline' | 'italic';

/** A stretch of a line: plain words, or a style with what lies in it. */
export type MarkupRun = string | { style: Style; runs: MarkupRun[] };

/** The marked runs of a line, leftmost first. */
const MARKUP_PATTERN = /(\*{3}[^*]+\*{3}|\*\*[^*]+\*\*|__[^_]+__|\*[^*]+\*)/;

export function markupRuns(text: string): MarkupRun[] {
  return text.split(MARKUP_PATTERN).flatMap((piece, at): MarkupRun[] => {
    if (!piece) return [];
    if (at % 2 === 0) return [piece];
    if (piece.startsWith('**')) return [{ style: 'bold', runs: markupRuns(piece.slice(2, -2)) }];
    if (piece.startsWith('_'))
      return [{ style: 'underline', runs: markupRuns(piece.slice(2, -2)) }];
    return [{ style: 'italic', runs: markupRuns(piece.slice(1, -1)) }];
  });
}

/** The words of a text as they read: its marks are gone, and what they marked stays. So do lists. */
export function withoutMarks(text: string): string {
  const words = (run: MarkupRun): string =>
    typeof run === 'string' ? run : run.runs.map(words).join('');
  return text
    .split('\n')
    .map((line) =>
      markupRuns(line.replace(/^#{1,4}\s+/, ''))
        .map(words)
        .join(''),
    )
    .join('\n');
}

/** A list with its items, or one line by itself; an empty one keeps its place while it is edited. */
export type MarkupPart =
  { kind: 'bullets' | 'numbers'; items: string[] } | { kind: 'heading' | 'line'; text: string };

const LISTS = [
  { kind: 'bullets', pattern: /^\s*[-•]\s+(.*)$/ },
  { kind: 'numbers', pattern: /^\s*\d+[.)]\s+(.*)$/ },
] as const;

export function markupParts(text: string): MarkupPart[] {
  const parts: MarkupPart[] = [];
  for (const line of text.split('\n')) {
    const list = LISTS.find(({ pattern }) => pattern.test(line));
    if (list) {
      const item = list.pattern.exec(line)![1]!;
      const last = parts.at(-1);
      if (last?.kind === list.kind) last.items.push(item);
      else parts.push({ kind: list.kind, items: [item] });
      continue;
    }
    const heading = /^#{1,4}\s+(.*)$/.exec(line);
    parts.push(heading ? { kind: 'heading', text: heading[1]! } : { kind: 'line', text: line });
  }
  return parts;
}

/** A text as a note of the log; sizes, colours and pictures don't go with it. */
export function blocksToMarkup(blocks: readonly Block[]): string {
  let number = 0;
  return blocks
    .map((block) => {
      if (block.kind === 'pic' || block.kind === 'stat') return '';
      if (block.kind === 'table') {
        return block.rows.map((row) => row.map(oneLine).join(' | ')).join('\n');
      }
      number = block.kind === 'number' ? number + 1 : 0;
      if (number > 0) return `${number}. ${oneLine(block.runs)}`;
      if (block.kind === 'bullet') return `- ${oneLine(block.runs)}`;
      return isHeading(block) ? `# ${oneLine(block.runs)}` : runsToMarkup(block.runs);
    })
    .filter(Boolean)
    .join('\n');
}

const oneLine = (runs: readonly Run[]): string =>
  runsToMarkup(runs)
    .replace(/\s*\n\s*/g, ' ')
    .trim();

function runsToMarkup(runs: readonly Run[]): string {
  const alike: Run[] = [];
  for (const { text, b = false, i = false, u = false } of runs) {
    const last = alike.at(-1);
    if (last && last.b === b && last.i === i && last.u === u) last.text += text;
    else alike.push({ text, b, i, u });
  }
  return alike.map(runToMarkup).join('');
}

/** The marks stand around the words of each line, inside of its blanks. */
function runToMarkup({ text, b, i, u }: Run): string {
  const stars = `${b ? '**' : ''}${i ? '*' : ''}`;
  const line = u ? '__' : '';
  return text
    .replaceAll('\u00a0', ' ')
    .replace(/\S(?:.*\S)?/g, (words) => `${stars}${line}${words}${line}${stars}`);
}
