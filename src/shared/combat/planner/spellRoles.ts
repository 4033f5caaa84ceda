import type { SpellRules } from '../fight/spellRules';

/** What a spell or an ability is good for in a fight. */
const ROLES = ['area', 'disable', 'zone', 'heal', 'counter'] as const;
export type Role = (typeof ROLES)[number];

export const ROLE_LABELS: Record<Role, string> = {
  area: 'Hits groups',
  disable: 'Takes one foe out',
  zone: 'Controls the ground',
  heal: 'Heals',
  counter: 'Stops spells',
};

const named = (list: string): ReadonlySet<string> => new Set(list.split(', '));

const KNOWN: Record<Role, ReadonlySet<string>> = {
  area: named(
    'fireball, lightning bolt, shatter, thunderwave, burning hands, cone of cold, hypnotic pattern, spirit guardians, ice storm, fear, circle of death, chain lightning, sunburst, meteor swarm, delayed blast fireball, fire storm, destructive wave, flame strike, sleep, slow, color spray, synaptic static, insect plague, incendiary cloud, wall of fire, call lightning, erupting earth',
  ),
  disable: named(
    "banishment, hold person, hold monster, polymorph, dominate person, dominate monster, dominate beast, feeblemind, befuddlement, flesh to stone, hideous laughter, command, suggestion, blindness/deafness, bestow curse, charm person, charm monster, power word stun, power word kill, maze, imprisonment, eyebite, phantasmal killer, divine word, mass suggestion, otto's irresistible dance, irresistible dance",
  ),
  zone: named(
    "spike growth, web, entangle, plant growth, wall of force, wall of stone, wall of thorns, wall of ice, grease, hunger of hadar, black tentacles, cloudkill, stinking cloud, fog cloud, darkness, silence, sleet storm, moonbeam, forcecage, reverse gravity, earthquake, watery sphere, evard's black tentacles, wind wall",
  ),
  heal: named(
    'healing word, cure wounds, mass healing word, mass cure wounds, prayer of healing, heal, mass heal, revivify, raise dead, aura of vitality, regenerate, resurrection, true resurrection, lay on hands',
  ),
  counter: named('counterspell, dispel magic, shield, absorb elements, silvery barbs'),
};

const ANYBODY = { friends: false, targets: null };
const AREA = /\d+-foot(?:-radius)?\s+(?:sphere|cone|cube|line|emanation|cylinder)\b/i;
const TAKES_OUT = /\b(?:banished|paralyzed|stunned|petrified|incapacitated|charmed)\b/i;
/** Its texts name those who take part willingly. */
const FOR_FRIENDS = /\bwilling creature|\bis your ally\b|\bally to you\b/i;
const HEALS = /(?<!can['’]t )regains? (?:a number of )?hit points|hit points regained/i;

/** Known spells by their name; the text tells of the others, with what the rules know of them. */
export function spellRoles(
  name: string,
  text: string,
  { friends, targets }: Pick<SpellRules, 'friends' | 'targets'> = ANYBODY,
): Role[] {
  const key = name.trim().toLowerCase();
  const known = ROLES.filter((role) => KNOWN[role].has(key));
  if (known.length > 0) return known;
  const hasSave = /saving throw/i.test(text);
  const isArea =
    AREA.test(text) && (hasSave || /damage/i.test(text)) && !friends && (targets ?? 2) > 1;
  const isZone =
    /difficult terrain|\bwall\b/i.test(text) && /enters|moves|ends its turn/i.test(text);
  const found: Record<Role, boolean> = {
    area: isArea,
    disable: !isArea && !friends && hasSave && TAKES_OUT.test(text) && !FOR_FRIENDS.test(text),
    zone: isZone,
    heal: HEALS.test(text),
    counter: false,
  };
  return ROLES.filter((role) => found[role]);
}
