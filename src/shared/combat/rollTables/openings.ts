import type { SrdItem, SrdSpell } from '@shared/rulebooks/srd';
import type { ExplainData } from './explainRoll';

/** What a rolled treasure says of itself: the openings of the texts that the rules' lists hold. */

const LONGEST = 319;

/** The first paragraph, or as many of its sentences as fit. */
export function openingOf(text: string): string {
  const [paragraph = ''] = text.replaceAll('**', '').split('\n\n', 1);
  if (paragraph.length <= LONGEST) return paragraph;
  const sentences = paragraph.slice(0, LONGEST).split(/(?<=\.) /);
  return sentences.length > 1
    ? sentences.slice(0, -1).join(' ')
    : `${paragraph.slice(0, LONGEST)}…`;
}

/** Grades that the rules list under one name. */
const GRADES: Readonly<Record<string, string>> = {
  'Potion of Healing (greater)': 'Whoever drinks it regains 4d4 + 4 hit points.',
  'Potion of Healing (superior)': 'Whoever drinks it regains 8d4 + 8 hit points.',
  'Potion of Healing (supreme)': 'Whoever drinks it regains 10d4 + 20 hit points.',
  ...Object.fromEntries(
    Object.entries({ hill: 21, 'frost or stone': 23, fire: 25, cloud: 27, storm: 29 }).map(
      ([giant, strength]) => [
        `Potion of Giant Strength (${giant})`,
        `For 1 hour after drinking it, your Strength is ${strength}, unless it is as high already.`,
      ],
    ),
  ),
};

/** Plain gear that treasures name. Other things of everyday need no explaining. */
const GEAR = [
  'Potion of Healing',
  "Healer's Kit",
  "Climber's Kit",
  'Disguise Kit',
  "Thieves' Tools",
  "Navigator's Tools",
  'Spyglass',
  'Grappling Hook',
  'Component Pouch',
  'Manacles',
  'Lock',
  'Military Saddle',
  'Hooded Lantern',
];

export function explainedItems(items: readonly SrdItem[]): ExplainData['items'] {
  const openings = new Map<string, string>();
  const known = items.filter(
    ({ name, magic }) => magic || GEAR.some((gear) => name.includes(gear)),
  );
  for (const { name, desc } of known) {
    const opening = openingOf(desc);
    const [family = '', variant = ''] = name.split(/ \((?=[^()]*\)$)/);
    const bonus = /^\+\d/.exec(variant)?.[0];
    openings.set(name, opening);
    if (bonus) openings.set(`${family} ${bonus}`, opening);
    // A variant that a table writes in another way is still one of its family.
    else if (variant && !openings.has(family)) openings.set(family, opening);
  }
  for (const gear of GEAR) {
    const entry = known.find(({ name }) => name.includes(gear));
    if (entry) openings.set(gear, openingOf(entry.desc));
  }
  for (const [name, text] of Object.entries(GRADES)) openings.set(name, text);
  return openings;
}

export function explainedSpells(spells: readonly SrdSpell[]): ExplainData['spells'] {
  return new Map(
    spells.map(({ name, level, school, desc }) => [
      name,
      { head: `${level === 0 ? 'Cantrip' : `Level ${level}`} ${school}.`, text: openingOf(desc) },
    ]),
  );
}
