/**
 * What is said at the table when one of these is meant, by the key of the rule, item or spell. Leave out
 * what is the whole name of something else: "sleep" is a spell.
 */
const SAYINGS: Readonly<Record<string, string>> = {
  'glossary/suffocation':
    'drown, drowning, choke, choking, breath, hold breath, holding your breath, out of air, strangle',
  'glossary/shoving': 'shove, push, push over, push off a ledge, bull rush',
  'glossary/grappling': 'grapple, grab, hold, wrestle, pin, drag, break free, escape a grapple',
  'glossary/jumping': 'jump, leap, long jump, high jump, jump across, jump over a gap',
  'glossary/falling': 'fall, fall damage, drop, fall off, fall from a height',
  'glossary/hiding': 'hide, sneak, sneak past a guard, stealth, creep, hidden',
  'glossary/surprise': 'surprised, ambush, surprise round, caught off guard',
  'glossary/ready': 'readied, hold action, wait, delay a turn, ready a spell',
  'glossary/opportunity-attacks':
    'attack of opportunity, aoo, disengage, run away, flee, retreat, walk away, leave a fight',
  'glossary/climbing-swimming-and-crawling': 'climb, swim, crawl, climb a wall, swim in armor',
  'glossary/carrying-capacity': 'encumbrance, weight, lift, drag, carry, too heavy, overloaded',
  'glossary/knocking-a-creature-out':
    'knock out, nonlethal, subdue, take alive, spare, take prisoner',
  'glossary/two-weapons-light-and-nick':
    'two-weapon fighting, off-hand, dual wielding, second weapon, two swords',
  'glossary/moving-through-creatures': 'squeeze, move through, walk past, walk through an ally',
  'glossary/object-interaction':
    'draw a weapon, open a door, pick up, drop a weapon, swap weapons, sheathe, free action',
  'glossary/breaking-objects':
    'break, smash, break down a door, kick in a door, destroy, attack a door',
  'glossary/heroic-inspiration': 'inspiration, reroll',
  'glossary/actions-in-combat':
    'dash, dodge, help, search, study, utilize, what can I do, use an object',
  'glossary/improvised-weapons': 'chair, bottle, improvise, throw a chair',
  'glossary/spell-slots-per-turn':
    'two spells, two spells in a turn, second spell, cast twice, bonus action spell',
  'glossary/influence':
    'persuade, intimidate, deceive, convince, bribe, lie, bluff, threaten, negotiate',
  'glossary/concentration': 'lose concentration, concentration check, concentration save',
  'glossary/attunement': 'attune, how many magic items',
  'glossary/difficult-terrain': 'rubble, mud, undergrowth, slow ground',
  'glossary/armor': 'ac, put on armor, take off armor, sleep in armor, don and doff',
  'glossary/areas-of-effect': 'aoe, blast, radius, how big is a cone',
  'glossary/bonus-actions-and-reactions': 'how many reactions, extra action',
  'glossary/weapon-mastery': 'topple, vex, cleave, graze, sap',
  'glossary/weapon-properties': 'finesse, versatile, two-handed, loading, thrown',

  'combat/cover':
    'half cover, three-quarters cover, total cover, behind a wall, behind a tree, duck',
  'combat/the-order-of-combat': 'initiative, turn order, round, who goes first, roll initiative',
  'combat/mounted-combat': 'riding, ride, mount, horse, on horseback',
  'combat/underwater-combat': 'fight underwater, fight in water',
  'combat/movement-and-position':
    'move, split movement, move between attacks, move after an attack, move and attack',
  'combat/ranged-attacks': 'shoot, shoot into melee, fire a bow, long range, how far can I throw',
  'combat/making-an-attack': 'to hit, roll to hit',
  'combat/unseen-attackers-and-targets':
    "can't see the target, attack from hiding, shoot in the dark, fight blind",
  'exploration/vision-and-light': 'dim light, obscured, fog, how far does light reach',
  'exploration/travel': 'travel pace, miles per day, march, how far in a day',
  'damage-and-healing/resting': 'rest, short rest, long rest, camp, spend the night',
  'damage-and-healing/critical-hits': 'crit, natural 20, nat 20, crit damage, double dice',
  'damage-and-healing/dropping-to-0-hit-points':
    'death saves, dying, stabilize, 0 hp, bleeding out, massive damage, first aid, down',
  'damage-and-healing/temporary-hit-points': 'temp hp, temporary hp, thp',
  'damage-and-healing/hit-points': 'hp',
  'damage-and-healing/resistance-and-vulnerability':
    'resist, takes half damage, takes double damage',
  'damage-and-healing/saving-throws-and-damage': 'save for half, half damage on a save',
  'd20-tests/ability-checks': 'skill check, roll a skill, how hard',
  'd20-tests/saving-throws': 'save',

  'conditions/Blinded': 'blind',
  'conditions/Charmed': 'charm',
  'conditions/Deafened': 'deaf',
  'conditions/Exhaustion': 'exhausted, tired, fatigue, no sleep',
  'conditions/Frightened': 'afraid, scared, frighten',
  'conditions/Paralyzed': 'paralysis',
  'conditions/Petrified': 'turned to stone',
  'conditions/Prone': 'stand up, get up, knocked down, lie down, on the ground, trip',
  'conditions/Restrained': 'tied up, stuck, entangled, caught in a net',
  'conditions/Stunned': 'stun, dazed',
  'conditions/Unconscious': 'asleep, wake up, passed out, attack a sleeping guard',
  'senses/Darkvision': 'see in the dark, night vision',

  'other/rules-glossary-2024-rules/burning-hazard':
    'on fire, catch fire, set on fire, put out flames',
  'other/rules-glossary-2024-rules/unarmed-strike': 'punch, kick, fists, brawl, headbutt',
  'other/rules-glossary-2024-rules/passive-perception': 'notice, spot somebody',
  'other/rules-glossary-2024-rules/malnutrition-hazard': 'hunger, starve, no food',
  'other/rules-glossary-2024-rules/dehydration-hazard': 'thirst, no water',
  'other/lifestyle-and-services-2024-rules/food-drink-and-lodging':
    'inn, room for the night, meal, beer, ale, wine',
  'other/lifestyle-and-services-2024-rules/hirelings': 'hire somebody, mercenary, guide',
  'other/lifestyle-and-services-2024-rules/spellcasting-services': 'pay for a spell, hire a caster',
  'other/selling-treasure-2014-rules/selling-treasure': 'sell loot, sell a gem, what is it worth',
  'other/environmental-effects-2024-rules/extreme-cold': 'freezing, blizzard',
  'other/environmental-effects-2024-rules/extreme-heat': 'desert heat',
  'other/poison-2024-rules/poison': 'poison a weapon, poison a drink',

  'srd-2024_potion-of-healing': 'healing potion, health potion, potion, drink a potion',
  'srd-2024_thieves-tools': 'pick a lock, lockpick, pick locks, disarm a trap',
  'srd-2024_rope': 'tie up, tie a knot, bind a prisoner',
  'srd-2024_manacles': 'handcuffs, chain up, shackles',
  'srd-2024_oil': 'burning oil, throw oil, lamp oil',
  'srd-2024_healers-kit': 'bandage, medkit',
  'srd-2024_rations': 'food for a day',
  'srd-2024_ram-portable': 'battering ram',
  'srd-2024_tinderbox': 'light a fire, start a fire',
  'srd-2024_spyglass': 'telescope',
  'srd-2024_crowbar': 'pry open',

  'srd-2024_cure-wounds': 'healing spell',
  'srd-2024_revivify': 'revive, bring back to life',
  'srd-2024_raise-dead': 'resurrect',
  'srd-2024_counterspell': 'stop a spell, interrupt a spell',
  'srd-2024_dispel-magic': 'end a spell',
  'srd-2024_identify': 'what does this item do',
  'srd-2024_remove-curse': 'lift a curse',
  'srd-2024_lesser-restoration': 'cure poison, cure blindness, cure a disease',
};

export const sayingsOf = (key: string): readonly string[] =>
  Object.hasOwn(SAYINGS, key) ? SAYINGS[key]!.split(', ') : [];

export const THINGS_SAID: readonly string[] = Object.keys(SAYINGS);
