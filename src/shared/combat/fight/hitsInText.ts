import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import type { Hit } from './damage';

/** A hit that a text tells of, and where its figures stand. */
export interface HitInText {
  from: number;
  to: number;
  hit: Hit;
}

/** "8 (2d4 + 3)", or a bare "1" before its type, and the type of damage behind it */
const FIGURE = new RegExp(
  `\\d+ \\(\\d+d\\d+[^)]*\\)(?=(?: (\\w+))?)|\\b\\d+(?= (${DAMAGE_TYPES.join('|')}) damage)`,
  'gi',
);
const PLUS = /^ (?:\w+ )?(?:damage )?plus $/i;

/** "13 (2d6 + 6) Slashing damage plus 4 (1d8) Acid damage" is one hit with two parts. */
export function hitsIn(text: string): HitInText[] {
  const hits: HitInText[] = [];
  for (const { 0: figure, 1: behind, 2: behindBare, index } of text.matchAll(FIGURE)) {
    const word = (behind ?? behindBare ?? '').toLowerCase();
    const type = DAMAGE_TYPES.find((known) => known === word) ?? '';
    const part = { amount: Number.parseInt(figure, 10), type } as const;
    const to = index + figure.length;
    const before = hits.at(-1);
    if (before && PLUS.test(text.slice(before.to, index))) {
      before.hit.push(part);
      before.to = to;
    } else hits.push({ from: index, to, hit: [part] });
  }
  return hits;
}
