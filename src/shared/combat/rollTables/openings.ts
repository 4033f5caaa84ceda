import type { SrdItem, SrdSpell } from '@shared/rulebooks/srd';
import type { ExplainData, ExplainedItem } from './explainRoll';
import itemKinds from './itemKinds.json';

/* What a rolled treasure says of itself: the openings of the texts that the rules' lists hold. */

const LONGEST = 319;

/** The first paragraph, or as many of its sentences as fit. */
function openingOf(text: string): string {
  const [paragraph = ''] = text.replaceAll('**', '').split('\n\n', 1);
  if (paragraph.length <= LONGEST) return paragraph;
  const sentences = paragraph.slice(0, LONGEST).split(/(?<=\.) /);
  return sentences.length > 1
    ? sentences.slice(0, -1).join(' ')
    : `${paragraph.slice(0, LONGEST)}…`;
}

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
  const openings = new Map<string, ExplainedItem>();
  const known = items.filter(
    ({ name, magic }) => magic || GEAR.some((gear) => name.includes(gear)),
  );
  for (const { name, key, desc } of known) {
    const opening = { key, text: openingOf(desc) };
    const [family = '', variant = ''] = name.split(/ \((?=[^()]*\)$)/);
    const bonus = /^\+\d/.exec(variant)?.[0];
    openings.set(name, opening);
    if (bonus) openings.set(`${family} ${bonus}`, opening);
    // A variant that a table writes in another way is still one of its family.
    else if (variant && !openings.has(family)) openings.set(family, opening);
  }
  for (const gear of GEAR) {
    const entry = known.find(({ name }) => name.includes(gear));
    if (entry) openings.set(gear, { key: entry.key, text: openingOf(entry.desc) });
  }
  // Where the rules list several things under one name, each says what it does itself.
  for (const [family, kinds] of Object.entries(itemKinds)) {
    const key = openings.get(family)?.key;
    if (!key) continue;
    for (const [name, text] of Object.entries(kinds)) openings.set(name, { key, text });
  }
  return openings;
}

export function explainedSpells(spells: readonly SrdSpell[]): ExplainData['spells'] {
  return new Map(
    spells.map(({ key, name, level, school, desc }) => {
      const head = `${level === 0 ? 'Cantrip' : `Level ${level}`} ${school}.`;
      return [name, { key, head, text: openingOf(desc) }];
    }),
  );
}
