import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import type { Hit } from './damage';

/** A hit that a text tells of, and where its figures stand. */
export interface HitInText {
  from: number;
  to: number;
  hit: Hit;
  /** "3 (1d6) more piercing damage" belongs to the hit before it. */
  isMore: boolean;
  /** It gives hit points back. */
  heals: boolean;
}

/** "8 (2d4 + 3)", a bare "1" before its type, or the "15" that somebody regains */
const FIGURE = new RegExp(
  `\\d+ \\(\\d+d\\d+[^)]*\\)|\\b\\d+(?= (?:${DAMAGE_TYPES.join('|')}) damage)|(?<=\\bregains )\\d+(?= hit points)`,
  'gi',
);
const DAMAGE = /^ (more |extra )?(?:(\w+) (?:or \w+ )?)?damage\b/i;
const PLUS = /^ (?:\w+ ){0,3}damage plus $/i;

/**
 * "13 (2d6 + 6) Slashing damage plus 4 (1d8) Acid damage" is one hit with two parts. What is neither damage
 * nor healing, such as Temporary Hit Points, is no hit.
 */
export function hitsIn(text: string): HitInText[] {
  const hits: HitInText[] = [];
  for (const { 0: figure, index } of text.matchAll(FIGURE)) {
    const to = index + figure.length;
    const after = text.slice(to);
    const damage = DAMAGE.exec(after);
    const heals = /^ hit points regained/i.test(after) || /\bregains $/i.test(text.slice(0, index));
    const isLost = /^ hit points\b/i.test(after) && /\bloses $/i.test(text.slice(0, index));
    if (!damage && !heals && !isLost) continue;
    const type = DAMAGE_TYPES.find((known) => known === damage?.[2]?.toLowerCase()) ?? '';
    const part = { amount: Number.parseInt(figure, 10), type } as const;
    const before = hits.at(-1);
    if (before && PLUS.test(text.slice(before.to, index))) {
      before.hit.push(part);
      before.to = to;
    } else hits.push({ from: index, to, hit: [part], isMore: !!damage?.[1], heals });
  }
  return hits;
}
