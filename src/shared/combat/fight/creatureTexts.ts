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
  /** The faces of a d6 that bring it back: "5–6", "6". Else "". */
  recharge: string;
}

const RECHARGE = /\(Recharge\s*(\d)(?:\s*[–-]\s*(\d))?\s*\)/i;
const PER_DAY = /\((\d+)\s*\/\s*Day/i;
const LISTED_PER_DAY = /(\d+)\s*\/\s*Day(?:\s+each)?\s*:\**([^.\n]*)/gi;

export function limitedUses(texts: readonly NamedText[]): LimitedUse[] {
  const found = texts.flatMap(usesIn);
  return found.filter(({ key }, at) => found.findIndex((use) => use.key === key) === at);
}

function usesIn({ name: fullName, text }: NamedText): LimitedUse[] {
  const [, from, to] = RECHARGE.exec(fullName) ?? RECHARGE.exec(text.slice(0, 80)) ?? [];
  const perDay = Number(PER_DAY.exec(fullName)?.[1] ?? 0);
  const name = fullName.replace(/\s*\([^)]*\)\s*/g, ' ').trim();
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
    own.push({ key: `lr:${name}`, name, kind: 'legendaryResist', max, recharge: '' });
  } else if (from) own.push(recharging(to ? `${from}–${to}` : from));
  else if (perDay) own.push(dailyUse(name, perDay));

  const listed = [...text.matchAll(LISTED_PER_DAY)].flatMap(([, count, list]) =>
    namesIn(list!, 12).map((spell) => dailyUse(spell, Number(count))),
  );
  return [...own, ...listed];
}

function dailyUse(name: string, max: number): LimitedUse {
  return { key: `day:${name}`, name, kind: 'perDay', max, recharge: '' };
}

/** "Fly, Fireball (level 5 version)" */
function namesIn(list: string, most: number): string[] {
  return list
    .replace(/\([^)]*\)/g, '')
    .replaceAll('*', '')
    .split(',')
    .map((name) => name.trim())
    .filter(Boolean)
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

export interface ListedSpell {
  name: string;
  /** Where that isn't the spell's own: "Fireball (level 5)". */
  level?: number;
  /** The daily use it is cast from; none at will. */
  useKey?: string;
}

/** "**At will:** Light, Fly" and "**1/Day each:** Scrying" */
export function spellsInText(text: string): ListedSpell[] {
  return [...text.matchAll(/(At will|\d+\s*\/\s*Day(?:\s+each)?)\s*:\**(.*)/gi)].flatMap(
    ([, often, list]) =>
      list!.split(',').flatMap((told): ListedSpell[] => {
        const [name] = namesIn(told, 1);
        if (!name) return [];
        const level = /\(level (\d)\b/i.exec(told)?.[1];
        const useKey = /day/i.test(often!) ? `day:${name}` : undefined;
        return [{ name, ...(level && { level: Number(level) }), ...(useKey && { useKey }) }];
      }),
  );
}

/** The different DCs of the saving throws that a creature asks for, the lowest first. */
export function saveDcsIn(text: string): number[] {
  const found = text.matchAll(/\bDC (\d+) \w+ saving throws?\b|\bsav(?:e|ing throw):? DC (\d+)/gi);
  const dcs = Array.from(found, ([, before, behind]) => Number(before ?? behind));
  return [...new Set(dcs)].sort((a, b) => a - b);
}
