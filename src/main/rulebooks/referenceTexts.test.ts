import { everyRule } from '@shared/reference/everyRule';
import { MAGIC_SPELLS } from '@shared/reference/magicSpells';
import { entrySlug, type RulesEntry } from '@shared/reference/rulesEntry';
import { THINGS_SAID } from '@shared/reference/sayings';
import { OTHER_SRD_ENTRIES } from '@shared/reference/texts/chapters';
import { CONDITION_RULES } from '@shared/reference/texts/conditions';
import { GLOSSARY_ENTRIES } from '@shared/reference/texts/glossary';
import { MAGIC_ENTRIES } from '@shared/reference/texts/magic';
import { PLANE_ENTRIES } from '@shared/reference/texts/planes';
import { GLOSSARY_SUMMARIES } from '@shared/reference/texts/summaries';
import { COMMON_WORD_SPELLS, TERM_CHIPS } from '@shared/reference/texts/terms';
import { MEET_ENTRIES } from '@shared/reference/tips/meet';
import { expect, test } from 'vitest';
import { srdItems, srdMonsters, srdRulesEntries, srdSpells } from './srdTables';

const CONDITIONS =
  'Blinded Charmed Deafened Exhaustion Frightened Grappled Incapacitated Invisible Paralyzed Petrified Poisoned Prone Restrained Stunned Unconscious';

/** Words that the rules write with a capital, beside the names of entries, spells, items and creatures. */
const RULES_WORDS = `${CONDITIONS}
  Strength Dexterity Constitution Intelligence Wisdom Charisma
  Acrobatics Animal_Handling Arcana Athletics Deception History Insight Intimidation Investigation
  Medicine Nature Perception Performance Persuasion Religion Sleight_of_Hand Stealth Survival
  Tiny Small Medium Large Huge Gargantuan Lawful Neutral Chaotic Good Evil Unaligned
  Aberration Beast Celestial Construct Dragon Elemental Fey Fiend Giant Humanoid Monstrosity
  Monstrosities Ooze Plant Undead AC DC DM CR XP NPC Attack Strike Actions Opportunity_Attack
  Total_Cover Half_Cover Three-Quarters Verbal Somatic Material Ethereal_Plane
  Heavy Light Ranged Melee Simple Martial Shield Loading Reach Thrown Two-Handed Grapple Shove
  Extra_Attack Sneak_Attack Weapon_Mastery Two-Weapon_Fighting Dual_Wielder Wild_Shape Hit_Dice
  Vulnerabilities Immunities Death_Saving_Throw Proficiency_Bonus
  Common Uncommon Rare Very_Rare Legendary Short Hit_Point_Die Finesse Sap Evocation Travel_Pace
  Bardic_Die Focus_Point Sorcery_Point Spellbook Arcane_Focus Druidic_Focus Holy_Symbol Arrow
  Musical_Instrument Artisan's_Tools Gaming_Set Pouches Traveler's_Clothes
  Hooded_Lantern Portable_Ram Common_Sign_Language Deep_Speech Aquan Auran Ignan Terran
  Dual_Wielder CP SP GP F C I Maximum_Pace Fast Normal Slow Vehicle Origin_feat Origin_category
  Upper_Plane Lower_Plane Inner_Plane Air Earth Fire Water Efreet Bludgeoning Piercing Nuisance`
  .split(/\s+/)
  .map((word) => word.replaceAll('_', ' '));

const texts = (): { title: string; text: string }[] => [
  ...CONDITION_RULES.map(({ name, rules }) => ({
    title: name,
    text: rules.map(([, told]) => told).join('\n'),
  })),
  ...[...TERM_CHIPS].map(([title, { text }]) => ({ title, text })),
  ...GLOSSARY_SUMMARIES,
  ...OTHER_SRD_ENTRIES,
  ...MAGIC_ENTRIES,
  ...PLANE_ENTRIES,
  ...MEET_ENTRIES,
  // A trinket may say what it likes.
  ...srdRulesEntries().filter(({ title }) => title !== 'Trinkets'),
];

test('the texts name only spells, items, creatures and rules that exist', () => {
  const names = [...srdSpells(), ...srdItems(), ...srdMonsters()].map(({ name }) =>
    name.replace(/ \(.*/, '').replace(/^(.+), (.+)$/, '$2 $1'),
  );
  const titles = texts().map(({ title }) => title.replace(/^The | \[.*/g, ''));
  // "**Level 3, Frenzy.**" and "- **Hunter of Hordes:**" give a feature its name.
  const features = srdRulesEntries().flatMap(({ text }) =>
    [...text.matchAll(/\*\*(?:Level \d+, )?([A-Z][^*]+?)[.,:]?\*\*/g)].map((match) => match[1]!),
  );
  const known = new RegExp(
    `\\b(${[...names, ...titles, ...features, ...RULES_WORDS]
      .sort((a, b) => b.length - a.length)
      .map((name) => name.replace(/s$/, '').replace(/[^\w ]/g, '\\$&'))
      .join('|')})s?(?!\\w)`,
    'g',
  );
  const unknown = texts().flatMap(({ title, text }) =>
    text
      .replace(/^(#.*|\*\*Where to find it.*|.*\n\| ---.*|\*\*[^*]+(\*\*$|\.\*\*))/gm, '') // headings have capitals of their own
      .replaceAll('**', '')
      .replace(known, 'it')
      .split(/[.:!?|”]\s+|\n+|[“(]/)
      // The first word of a sentence has its capital anyway.
      .flatMap((sentence) => sentence.replace(/^\W*\w+/, '').match(/\b[A-Z][\w']*/g) ?? [])
      .map((word) => `${title}: ${word}`),
  );
  expect(unknown).toEqual([]);
});

test('tips and links find the entries they hang on', () => {
  expect(CONDITION_RULES.map(({ name }) => name).join(' ')).toBe(CONDITIONS);
  expect([...TERM_CHIPS.keys()].join(' ')).toBe(
    `${CONDITIONS} Bloodied Darkvision Blindsight Tremorsense Truesight`,
  );
  expect([...TERM_CHIPS].filter(([, { text }]) => text.length >= 150)).toEqual([]);
  expect(COMMON_WORD_SPELLS.size).toBe(57);
  expect(ids(GLOSSARY_SUMMARIES)).toBe(
    `glossary/: actions-in-combat areas-of-effect armor attunement bloodied
    bonus-actions-and-reactions breaking-objects carrying-capacity
    climbing-swimming-and-crawling concentration difficult-terrain exhaustion falling flying
    grappling heroic-inspiration hiding improvised-weapons influence jumping
    knocking-a-creature-out moving-through-creatures object-interaction opportunity-attacks ready
    shoving spell-slots-per-turn spellcasting-basics suffocation surprise telepathy
    two-weapons-light-and-nick weapon-mastery weapon-properties`.replace(/\s+/g, ' '),
  );
});

test('the long entry of a condition has the words of the short one', () => {
  for (const { name, rules } of CONDITION_RULES) {
    const entry = GLOSSARY_ENTRIES.find(({ title }) => title === `${name} [Condition]`);
    for (const [heading, told] of rules) expect(entry?.text).toContain(`**${heading}.** ${told}`);
  }
});

test('the glossary has every term once, in the order of the alphabet, and whole tables', () => {
  expect(GLOSSARY_ENTRIES).toHaveLength(155);
  expect(new Set(GLOSSARY_ENTRIES.map(({ id }) => id)).size).toBe(155);
  for (const { id, title } of GLOSSARY_ENTRIES) {
    expect(id).toBe(`other/rules-glossary-2024-rules/${entrySlug(title)}`);
  }
  const letters = GLOSSARY_ENTRIES.map(({ title }) => entrySlug(title).replaceAll('-', ''));
  expect(letters).toEqual([...letters].sort());
  expect(tables(GLOSSARY_ENTRIES)).toEqual([
    'Breaking Objects: AC, Substance (7)',
    'Breaking Objects: Size, Fragile, Resilient (4)',
    'Carrying Capacity: Creature Size, Carry, Drag/Lift/Push (5)',
    'Damage Types: Type, Examples (13)',
    'Dehydration [Hazard]: Size, Water (6)',
    'Influence [Action]: Ability Check, Interaction (5)',
    'Malnutrition [Hazard]: Size, Food (6)',
    'Search [Action]: Skill, Thing to Detect (4)',
    'Study [Action]: Skill, Areas (5)',
  ]);
});

test('the further chapters keep their places, ids and tables', () => {
  const further = OTHER_SRD_ENTRIES.filter((entry) => !GLOSSARY_ENTRIES.includes(entry));
  expect(ids(further)).toBe(
    `other/: travel-2024-rules/travel-pace
    creating-a-background-2024-rules/creating-a-background
    curses-and-contagions-2024-rules/curses
    curses-and-contagions-2024-rules/magical-contagions
    curses-and-contagions-2024-rules/cackle-fever
    curses-and-contagions-2024-rules/sewer-plague curses-and-contagions-2024-rules/sight-rot
    environmental-effects-2024-rules/deep-water
    environmental-effects-2024-rules/extreme-cold
    environmental-effects-2024-rules/extreme-heat
    environmental-effects-2024-rules/frigid-water
    environmental-effects-2024-rules/heavy-precipitation
    environmental-effects-2024-rules/high-altitude
    environmental-effects-2024-rules/slippery-ice
    environmental-effects-2024-rules/strong-wind environmental-effects-2024-rules/thin-ice
    fear-and-mental-stress-2024-rules/fear-and-mental-stress poison-2024-rules/poison
    poison-2024-rules/sample-poisons traps-2024-rules/traps traps-2024-rules/collapsing-roof
    traps-2024-rules/falling-net traps-2024-rules/fire-casting-statue
    traps-2024-rules/hidden-pit traps-2024-rules/poisoned-darts
    traps-2024-rules/poisoned-needle traps-2024-rules/rolling-stone
    traps-2024-rules/spiked-pit combat-encounters-2024-rules/combat-encounters
    lifestyle-and-services-2024-rules/lifestyle-expenses
    lifestyle-and-services-2024-rules/food-drink-and-lodging
    lifestyle-and-services-2024-rules/hirelings
    lifestyle-and-services-2024-rules/spellcasting-services
    magic-items-and-crafting-2024-rules/magic-items
    magic-items-and-crafting-2024-rules/crafting-nonmagical-items
    magic-items-and-crafting-2024-rules/brewing-potions-of-healing
    magic-items-and-crafting-2024-rules/scribing-spell-scrolls madness-2014-rules/madness
    objects-2014-rules/objects downtime-2014-rules/between-adventures-downtime
    selling-treasure-2014-rules/selling-treasure trade-goods-2014-rules/trade-goods
    the-planes-2014-rules/planes poison-2014-rules/poisons diseases-2014-rules/diseases
    traps-2014-rules/traps lifestyle-and-services-2014-rules/expenses`.replace(/\s+/g, ' '),
  );
  expect(OTHER_SRD_ENTRIES.indexOf(GLOSSARY_ENTRIES[0]!)).toBe(37);
  for (const { id, chapter, title } of further) {
    const [name, old] = chapter.split(' (2014');
    const year = old ? 2014 : 2024;
    expect(id).toBe(`other/${entrySlug(name!)}-${year}-rules/${entrySlug(title)}`);
  }
  const poisons = OTHER_SRD_ENTRIES.filter(({ title }) => /poison/i.test(title));
  expect(poisons.map(({ title }) => title).join(', ')).toBe(
    'Poison, Sample Poisons, Poisoned Darts, Poisoned Needle, Poisoned [Condition], Poisons',
  );
  expect(tables(further)).toEqual([
    'Travel Pace: Terrain, Maximum Pace, Encounter Distance, Foraging DC, Navigation DC, Search DC (11)',
    'Fear and Mental Stress: Example, Save DC (3)',
    'Fear and Mental Stress: Example, Save DC, Psychic Damage (3)',
    'Collapsing Roof: Levels, Bludgeoning Damage, Save DC (3)',
    'Fire-Casting Statue: Levels, Fire Damage, Area of Effect (3)',
    'Hidden Pit: Levels, Pit Depth, Bludgeoning Damage (3)',
    'Poisoned Needle: Levels, Poison Damage, Save DC (3)',
    'Spiked Pit: Levels, Pit Depth, Damage (3)',
    "Combat Encounters: Party's Level, Low, Moderate, High (20)",
    'Food, Drink, and Lodging: Item, Cost (17)',
    'Hirelings: Service, Cost (3)',
    'Spellcasting Services: Spell Level, Availability, Cost (7)',
    'Scribing Spell Scrolls: Spell Level, Time, Cost (10)',
    'Madness: d100, Effect (lasts 1d10 minutes) (10)',
    'Madness: d100, Effect (lasts 1d10 × 10 hours) (12)',
    'Madness: d100, Flaw (lasts until cured) (12)',
    'Objects: Substance, AC (7)',
    'Objects: Size, Fragile, Resilient (4)',
    'Trade Goods: Cost, Goods (13)',
    'Poisons: Item, Type, Price per Dose (14)',
    'Traps: Trap Danger, Save DC, Attack Bonus (3)',
    'Traps: Character Level, Setback, Dangerous, Deadly (4)',
    'Expenses: Lifestyle, Price/Day (7)',
    'Expenses: Item, Cost (24)',
    'Expenses: Service Pay, Pay (9)',
  ]);
});

test('magic and the planes keep their ids, and the school table its eight rows', () => {
  expect(ids(MAGIC_ENTRIES)).toBe(
    `magic/: what-magic-is the-weave arcane-magic divine-magic primal-magic pact-magic
    innate-magic psionics wild-magic shadow-magic dunamancy rune-magic blood-magic artifice
    schools-of-magic abjuration conjuration divination enchantment evocation illusion
    necromancy transmutation magic-items places-of-magic`.replace(/\s+/g, ' '),
  );
  expect(ids(PLANE_ENTRIES)).toBe(
    `planes/: material-plane ethereal-plane border-ethereal deep-ethereal astral-plane
    feywild shadowfell elemental-planes plane-of-air plane-of-earth plane-of-fire
    plane-of-water elemental-chaos outer-planes mount-celestia bytopia elysium beastlands
    arborea ysgard limbo pandemonium the-abyss carceri hades gehenna the-nine-hells acheron
    mechanus arcadia outlands sigil far-realm demiplanes domains-of-dread`.replace(/\s+/g, ' '),
  );
  expect(tables(MAGIC_ENTRIES)).toEqual(['Schools of magic: School, What it does (8)']);
  const spells = new Set(srdSpells().map(({ name }) => name));
  expect([...MAGIC_SPELLS].filter((name) => !spells.has(name))).toEqual([]);
});

/** Every table with its columns and the number of its rows. Each row has all cells. */
function tables(entries: RulesEntry[]): string[] {
  return entries.flatMap(({ title, text }) =>
    text
      .split('\n\n')
      .filter((paragraph) => paragraph.startsWith('|'))
      .map((table) => {
        const [columns, line, ...rows] = table
          .split('\n')
          .map((row) => row.split('|').slice(1, -1));
        expect(line?.join(), title).toMatch(/^( --- ,?)+$/);
        for (const row of rows) expect(row.length, `${title}: ${row}`).toBe(columns!.length);
        return `${title}: ${columns!.map((cell) => cell.trim()).join(', ')} (${rows.length})`;
      }),
  );
}

/** The ids of one list: what they share, then the rest of each. */
function ids(entries: RulesEntry[]): string {
  const shared = entries[0]!.id.replace(/\/.*/, '/');
  return `${shared}: ${entries.map(({ id }) => id.replace(shared, '')).join(' ')}`;
}

test('what is said at the table leads to entries that are there', () => {
  const keys = new Set([
    ...everyRule(srdRulesEntries()).map(({ id }) => id),
    ...[...srdItems(), ...srdSpells()].map(({ key }) => key),
  ]);
  expect(THINGS_SAID.filter((key) => !keys.has(key))).toEqual([]);
});
