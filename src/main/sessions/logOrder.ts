/** How a log's lines are put in order by the database. */
export const LOG_ORDER = 'coalesce(pos, at_min), created_at';

/** How an evening is told: by the time in the game. */
export const TOLD_ORDER = `at_min, ${LOG_ORDER}`;

/** A line with its place in its log, any real number. */
interface PlacedLine {
  id: string;
  pos: number | null;
}

/** Neighbours closer than this have no room for a line between them. */
const TIGHT = 0.000_001;

/**
 * The place right after a line, or at the top for `null`, among a log's lines in their order. With
 * `renumber`, the lines have to take the places 0, 1, 2 and so on first, to make room.
 */
export function posAfter(
  lines: readonly PlacedLine[],
  after: string | null,
): { pos: number; renumber: boolean } {
  const index = after === null ? -1 : lines.findIndex((line) => line.id === after);
  if (after !== null && index < 0) throw new Error('That line is gone');

  const line = lines[index];
  const next = lines[index + 1];
  if (!next) return { pos: line ? posOf(line) + 1 : 1, renumber: false };
  const before = line ? posOf(line) : posOf(next) - 1;
  if (posOf(next) - before < TIGHT) return { pos: index + 0.5, renumber: true };
  return { pos: (before + posOf(next)) / 2, renumber: false };
}

function posOf(line: PlacedLine): number {
  return line.pos ?? 0;
}
