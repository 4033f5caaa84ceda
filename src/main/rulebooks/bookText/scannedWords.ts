import { SKILLS } from '@shared/store/statBlock';

/*
 * The wording of the rules is fixed, so what is missing or mistaken in it can be told from the words beside it.
 */

const MENDED: readonly [RegExp, string][] = [
  [/(?<=^|\s)~(?=\d\/day)/gi, ''],
  [/(?<=\s)~(?=\d)/g, '-'],
  // Small letters that look like large ones.
  [/^s(?=kills \p{Lu}|peed \d+ ft)/u, 'S'],
  [/^d(?=amage (?:resistances|immunities|vulnerabilities) )/i, 'D'],
  [/^condition immunities /i, 'Condition Immunities '],
  // The first letter of a label is lost.
  [/^(?=esistances )/, 'R'],
  [/^(?=mmunities )/, 'I'],
  [/^(?=ulnerabilities )/, 'V'],
  [/^(?=anguages )/, 'L'],
  // Zeros
  [/(?<=\b(?:to|of|reach|CR|Challenge|DC|than|at|from)\s)[oO©](?=[\s.,;)]|$)/g, '0'],
  [/(?<=[\s(][+-])[oO](?=[\s.,;)]|$)/g, '0'],
  // Ones
  [/\bIst\b/g, '1st'],
  [/\b[Il|](?= (?:minute|hour|round|day)\b)/g, '1'],
  [/\bup to (?=(?:minute|hour|round|day)\b)/g, 'up to 1 '],
  [/\b1(?=(?:action|bonus|reaction|minute|hour|round|day)\b)/g, '1 '],
  [/\b[Oo]n ?a,(?= (?:it|you|the|your|this)\b|$)/g, 'On a 1,'],
  [/\b(reach|within|to) [bsS§] (?=ft\b|feet\b)/g, '$1 5 '],
  [/(?<=\d )[2g9][pP](?=[\s.,;)]|$)/g, 'gp'],
  // A plus is taken for a four, or seen twice.
  [
    /(?<=\b(?:Melee|Ranged)\b.{0,30}\bAttack(?: Roll)?: )[+#]?4[-+ ]?(?=\d{1,2}(?: to hit|,))/gi,
    '+',
  ],
  [/(?<=\d) ?(?:- ?\+|\+ ?\+|\+? ?4(?= ))\s?(?=\d{1,3}\))/g, ' + '],
  // Dice
  [/(?<=\d?d)é6/g, '6'],
  [/(?<=\dd)([468])\1(?!\d)/g, '$1'],
  [/(?<=\dd)[il](?=1[02]\b)/g, ''],
  // "(Recharge 6): The horror…"
  [/^(\p{Lu}[^.:()]{2,40} \((?:Recharge|\d\/|Costs?)[^()]{0,30}\))[:;,] (?=\p{Lu})/u, '$1. '],
];

/** "Saving Throws: Str 414, Dex +46" in a line of bonuses, none of which is so high. */
const BONUSES = /^(?:Saving Throws|Saves|Skills)\b/i;

const withBonuses = (text: string): string =>
  BONUSES.test(text)
    ? text
        .replace(/(?<=\p{L} )\+?4[- ]?(?=\d{1,2}(?:,|$))/gu, '+')
        .replace(/\p{Lu}\p{L}{4,}(?= [+-]?\d)/gu, (word) => nearSkill(word) ?? word)
    : text;

const SKILL_NAMES: string[] = SKILLS.map(({ name }) => name).filter((name) => !name.includes(' '));

/** "Achletics" as "Athletics": one letter in four may differ, when no other skill is as near. */
function nearSkill(word: string): string | null {
  if (SKILL_NAMES.includes(word)) return word;
  const found = SKILL_NAMES.filter(
    (name) =>
      name.length === word.length &&
      [...name].filter((letter, at) => letter !== word[at]).length <= name.length / 4,
  );
  return found.length === 1 ? found[0]! : null;
}

/** Mends a recognised line by the wording that the rules always have. */
export const withUsualWords = (text: string): string =>
  withBonuses(MENDED.reduce((all, [pattern, own]) => all.replace(pattern, own), text));
