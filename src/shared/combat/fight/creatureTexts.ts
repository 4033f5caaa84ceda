import { ABILITIES6 } from './words';

/* What the texts of a creature's traits and actions tell a fight. */

export interface NamedText {
  name: string;
  text: string;
}

/** Something a creature can do only so often. */
export interface LimitedUse {
  /** By it, a combatant's `used` counts. */
  key: string;
  name: string;
  kind: 'recharge' | 'legendaryResist' | 'perDay';
  max: number;
  /** How often in its lair. */
  inLair?: number;
  /** The faces of a d6 that bring it back: "5–6", "6". Else "". */
  recharge: string;
}

/** "Fire Breath" of "Fire Breath (Recharge 5–6)" */
export const bareName = (name: string): string =>
  name.replace(/\s*\([^)]*\)\s*/g, ' ').trim() || name;

const RECHARGE = /\(Recharge\s*(\d)(?:\s*[–-]\s*(\d))?\s*\)/i;
const PER_DAY = /\((\d+)\s*\/\s*Day/i;
const IN_LAIR = /\bor (\d+)\s*\/\s*Day in Lair\b/i;
const AFTER_REST = /\(Recharges? after/i;
const LISTED_PER_DAY = /(\d+)\s*\/\s*Day(?:\s+each)?\s*:\**([^.\n]*)/gi;

export function limitedUses(texts: readonly NamedText[]): LimitedUse[] {
  const found = texts.flatMap(usesIn);
  return found.filter(({ key }, at) => found.findIndex((use) => use.key === key) === at);
}

function usesIn({ name: fullName, text }: NamedText): LimitedUse[] {
  const [, from, to] = RECHARGE.exec(fullName) ?? RECHARGE.exec(text.slice(0, 80)) ?? [];
  const perDay = Number(PER_DAY.exec(fullName)?.[1] ?? AFTER_REST.test(fullName));
  const name = bareName(fullName);
  const recharging = (recharge: string): LimitedUse => ({
    key: `re:${name}`,
    name,
    kind: 'recharge',
    max: 1,
    recharge,
  });

  // Breaths come back in this way, also where a text forgets to say so.
  if (/\bbreath\b/i.test(fullName) && !from && !perDay && /saving throw/i.test(text)) {
    return [recharging('5–6')];
  }
  const own: LimitedUse[] = [];
  if (/legendary resistance/i.test(fullName)) {
    const max = perDay || 3;
    const inLair = IN_LAIR.exec(fullName)?.[1];
    own.push({
      key: `lr:${name}`,
      name,
      kind: 'legendaryResist',
      max,
      recharge: '',
      ...(inLair && { inLair: Number(inLair) }),
    });
  } else if (from) own.push(recharging(to ? `${from}–${to}` : from));
  else if (perDay) own.push(dailyUse(name, perDay));

  const listed = [...text.matchAll(LISTED_PER_DAY)].flatMap(([, count, list]) =>
    entriesIn(list!, 12).map(({ name: spell }) => dailyUse(spell, Number(count))),
  );
  return [...own, ...listed];
}

function dailyUse(name: string, max: number): LimitedUse {
  return { key: `day:${name}`, name, kind: 'perDay', max, recharge: '' };
}

/** "Fly, Fireball (level 5)": a remark can hold commas, too. */
function entriesIn(list: string, most: number): { name: string; remark: string }[] {
  return list
    .replaceAll('*', '')
    .split(/,(?![^(]*\))/)
    .map((entry) => {
      const [remark = ''] = /\(.*\)/.exec(entry) ?? [];
      return { name: entry.replace(remark, '').trim(), remark };
    })
    .filter(({ name }) => name)
    .slice(0, most);
}

const COUNTS: Readonly<Record<string, number>> = { two: 2, three: 3 };

/** How many legendary actions a creature has in a round. */
export function legendaryCount(texts: readonly string[], hasLegendaryActions: boolean): number {
  const SAID = /Legendary Action Uses:?\s*(\d+)|can take (\d+|two|three) legendary actions/i;
  for (const text of texts) {
    const [, uses, count] = SAID.exec(text) ?? [];
    const said = uses ?? count?.toLowerCase();
    if (said) return COUNTS[said] ?? Number(said);
  }
  return hasLegendaryActions ? 3 : 0;
}

/** The damage types that heal it instead: those of "Acid Absorption". */
export const absorbedIn = (traits: readonly NamedText[]): string[] =>
  traits.flatMap(({ name }) => /^(\w+) absorption\b/i.exec(name)?.[1]?.toLowerCase() ?? []);

export interface ListedSpell {
  name: string;
  /** The daily use it is cast from; none at will. */
  useKey?: string;
  /** Where that isn't the spell's own: "Fireball (level 5)". */
  level?: number;
  /** Of this list, where it says so. */
  dc?: number;
  attack?: number;
}

const LEVEL = /\(\s*(?:level (\d)|(\d)(?:st|nd|rd|th)[- ]level)/i;
const LISTED = /(At will|\d+\s*\/\s*Day(?:\s+each)?)\s*:\**(.*)/gi;
const SPELL_NAME = "[A-Z][\\w'/]+(?: (?:[A-Z][\\w'/]+|of|and|to))*(?: \\(level \\d\\))?";
const CASTS = new RegExp(`\\bcasts (${SPELL_NAME}(?:(?:, | or )${SPELL_NAME})*)`, 'g');

/**
 * "**At will:** Light, Fly" and "**1/Day each:** Fireball (level 5)" after "spell save DC 14"; or "It casts
 * Bless or Sanctuary", as often as the name of the action says.
 */
export function spellsIn({ name: action, text }: NamedText): ListedSpell[] {
  const dc = /spell save DC\s*(\d+)/i.exec(text)?.[1];
  const attack = /([+-]\d+) to hit/i.exec(text)?.[1];
  const spell = (name: string, remark: string, useKey?: string): ListedSpell => {
    const [, level, older = level] = LEVEL.exec(remark) ?? [];
    return {
      name,
      ...(useKey && { useKey }),
      ...(older && { level: Number(older) }),
      ...(dc && { dc: Number(dc) }),
      ...(attack && { attack: Number(attack) }),
    };
  };
  const listed = [...text.matchAll(LISTED)].flatMap(([, often, list]) =>
    entriesIn(list!, 20).map(({ name, remark }) =>
      spell(name, remark, /day/i.test(often!) ? `day:${name}` : undefined),
    ),
  );
  const [use] = usesIn({ name: action, text: '' });
  const named = [...text.matchAll(CASTS)].flatMap(([, list]) =>
    entriesIn(list!.replaceAll(' or ', ', '), 20).map(({ name, remark }) =>
      spell(name, remark, use?.key),
    ),
  );
  return [...listed, ...named];
}

const SAVE = /\bDC (\d+) (\w{3})\w* sav|\b(\w{3})\w* saving throw:? DC (\d+)/i;

/** The first saving throw that a text asks for, whichever book words it. */
export function savingThrowIn(text: string) {
  const [, dc, ability, abilityBefore, dcBehind] = SAVE.exec(text) ?? [];
  const word = (ability ?? abilityBefore ?? '').toUpperCase();
  const save = ABILITIES6.find((known) => known === word) ?? null;
  return { save, dc: save && Number(dc ?? dcBehind) };
}

const SAVE_DC = /\bDC (\d+) \w+ sav(?:e|ing throws?)\b|\bsav(?:e|ing throw):? DC (\d+)/gi;

const allSaveDcs = (text: string): number[] =>
  Array.from(text.matchAll(SAVE_DC), ([, before, behind]) => Number(before ?? behind));

/** The different DCs of the saving throws that a creature asks for, the lowest first. */
export const saveDcsIn = (text: string): number[] =>
  [...new Set(allSaveDcs(text))].sort((a, b) => a - b);

/** The DC of a creature's own spells, else of the first saving throw that its texts ask for. */
export function mainSaveDc(texts: readonly NamedText[]): number | null {
  const own = texts.filter(({ name }) => /^spellcasting\b/i.test(name));
  const [dc = null] = [...own, ...texts].flatMap(({ text }) => allSaveDcs(text));
  return dc;
}
