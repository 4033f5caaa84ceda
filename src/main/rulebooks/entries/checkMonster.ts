import { formatModifier } from '@shared/basics/numbers';
import type { PackAbilityKind, PackCreature } from '@shared/rulebooks/homebrewPack';
import { xpForCr } from '@shared/stats/challengeRatings';
import {
  ABILITY_KEYS,
  type AbilityKey,
  abilityModifier,
  crToNumber,
  proficiencyBonus,
  type StatBlock,
} from '@shared/store/statBlock';
import { readBookText } from '../bookText/readBookText';

const SECTIONS: readonly [PackAbilityKind, string][] = [
  ['ACTION', 'Actions'],
  ['BONUS_ACTION', 'Bonus Actions'],
  ['REACTION', 'Reactions'],
  ['LEGENDARY_ACTION', 'Legendary Actions'],
];

/** What doesn't add up in a creature that an AI has read: it is printed, and read as a book's are. */
export function checkMonster(monster: PackCreature): string[] {
  const { creatures } = readBookText([{ locator: '', text: printed(monster) }], '');
  return creatures[0]?.problems ?? ['not a stat block'];
}

export function printed({ name, statblock, abilities }: PackCreature): string {
  const { ac, acDetail, hp, hitDice, speed, skills, senses, languages, cr, traits } = statblock;
  const score = (key: AbilityKey) => {
    const modifier = abilityModifier(statblock[key]);
    const save = saveOf(statblock, key) ?? modifier;
    return `${key[0]!.toUpperCase()}${key.slice(1)} ${statblock[key]} ${formatModifier(modifier)} ${formatModifier(save)}`;
  };
  const scores = ABILITY_KEYS.map(score);
  const entries = (heading: string, list: readonly string[]) =>
    list.length > 0 ? [heading, ...list] : [];
  return [
    name,
    `${statblock.size} ${statblock.creatureType}, ${statblock.alignment || 'Unaligned'}`,
    `AC ${ac}${acDetail && ` (${acDetail})`}`,
    `HP ${hp}${hitDice && ` (${hitDice})`}`,
    `Speed ${speed || '30 ft.'}`,
    scores.slice(0, 3).join(' '),
    scores.slice(3).join(' '),
    skills && `Skills ${skills}`,
    senses && `Senses ${senses}`,
    languages && `Languages ${languages}`,
    cr && `CR ${cr} (XP ${xpForCr(cr)}; PB +${proficiencyBonus(crToNumber(cr) ?? 0)})`,
    ...entries(
      'Traits',
      traits.map(({ name, desc }) => `${name}. ${desc}`),
    ),
    ...SECTIONS.flatMap(([kind, heading]) =>
      entries(
        heading,
        abilities
          .filter((ability) => ability.kind === kind)
          .map(({ name, description }) => `${name}. ${description}`),
      ),
    ),
  ]
    .filter(Boolean)
    .join('\n');
}

/** "Dex +5, Wis +3" */
function saveOf({ saves }: StatBlock, key: AbilityKey): number | null {
  const found = new RegExp(`\\b${key}[a-z]*\\s*([+\\-−]\\s*\\d+)`, 'i').exec(saves);
  return found ? Number(found[1]!.replace('−', '-').replace(/\s/g, '')) : null;
}
