import { AiError } from './aiError';
import { parseAnswer } from './parseAnswer';

/** What a service wrote in JSON: nobody has checked yet what stands in it. */
export type Reply = Record<string, unknown>;

/** The JSON object in an answer, also where sentences or a code fence stand around it. */
export function extractJson(reply: string): Reply {
  const text = /```(?:json)?\s*([\s\S]*?)(?:```|$)/i.exec(reply)?.[1] ?? reply;
  const from = text.indexOf('{');
  const to = text.lastIndexOf('}');
  if (from < 0 || to < from) {
    throw new AiError(
      'broken',
      'The AI answered in words of its own, not with the list that was asked for.',
    );
  }
  const json = text.slice(from, to + 1);
  for (const attempt of [json, json.replace(/,(?=\s*[}\]])/g, '')]) {
    try {
      return parseAnswer(attempt);
    } catch {
      // Some services put a comma behind the last of a list.
    }
  }
  throw new AiError(
    'broken',
    'The AI answer came back cut off or broken. Try again, or a different model.',
  );
}

export function isReply(value: unknown): value is Reply {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The objects of a list, the first `most` of it; none where it is no list. */
export function repliesIn(value: unknown, most = Number.POSITIVE_INFINITY): Reply[] {
  return Array.isArray(value) ? value.slice(0, most).filter(isReply) : [];
}

/** Whatever was sent in place of a text, as one: `{ walk: "30 ft." }` gives "walk 30 ft.". */
export function textOf(value: unknown, most: number): string {
  return written(value).trim().slice(0, most);
}

function written(value: unknown): string {
  if (value === null || value === undefined) return '';
  if (Array.isArray(value)) return value.map(written).join(', ');
  if (!isReply(value)) return String(value);
  return Object.entries(value)
    .map(([key, each]) => `${key} ${written(each)}`)
    .join(', ');
}

/** A number, also one that came as text, rounded and held within bounds; else `otherwise`. */
export function wholeOf(
  value: unknown,
  { min, max, otherwise }: { min: number; max: number; otherwise: number },
): number {
  const number = Math.round(Number.parseFloat(written(value)));
  return Number.isFinite(number) ? Math.min(max, Math.max(min, number)) : otherwise;
}
