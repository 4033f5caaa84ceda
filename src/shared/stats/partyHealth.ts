import { leadingNumber } from '@shared/basics/numbers';
import { withCommas } from '@shared/basics/withCommas';
import { type Attributes, ownColour, textOf } from '@shared/cards/cards';
import { passiveOf } from '@shared/store/characters';
import {
  ABILITY_KEYS,
  type Bonus,
  readStatBlock,
  SKILLS,
  type StatBlock,
  saveBonus,
  skillBonus,
} from '@shared/store/statBlock';
import { deathSavesOf, hitDiceOf, hitPointsOf } from './hitPoints';
import { characterLevel } from './levels';
import { slotState, slotsLine } from './spellSlots';

export interface NamedBonus {
  name: string;
  bonus: number;
  prof: boolean;
}

/** How a character is, and what they have left. */
export interface PcHealth {
  id: string;
  name: string;
  hp: number;
  /** 0 where the stat block tells none. */
  maxHp: number;
  ac: string;
  colour: string | null;
  tempHp: number;
  conditions: string;
  level: number;
  /** Passive Perception; null without a stat block, as the lists are empty then. */
  pp: number | null;
  saves: NamedBonus[];
  skills: NamedBonus[];
  /** "Death saves", "Spell slots", "Hit dice", "XP", each where there is something to tell. */
  resources: { label: string; value: string }[];
}

interface Character {
  id: string;
  name: string;
  attributes: Attributes;
}

interface Told {
  name: string;
  description: string;
}

export function healthOf(
  { id, name, attributes }: Character,
  abilities: readonly Told[],
): PcHealth {
  const block = readStatBlock(attributes.statblock);
  const { current, temp, max } = hitPointsOf(attributes, block);
  const ac = block?.ac ?? '';
  return {
    id,
    name,
    hp: current,
    maxHp: max ?? 0,
    ac: String(leadingNumber(ac) ?? ac),
    colour: ownColour(attributes),
    tempHp: temp,
    conditions: textOf(attributes, 'conditions'),
    level: characterLevel(attributes),
    pp: block && passiveOf(attributes, block, 'Perception'),
    saves: block ? ABILITY_KEYS.map((key) => named(key.toUpperCase(), saveBonus(block, key))) : [],
    skills: block
      ? SKILLS.map(({ name, ability }) => named(name, skillBonus(block, name, ability)))
      : [],
    resources: resourcesOf(attributes, block, abilities),
  };
}

const named = (name: string, { bonus, proficient }: Bonus): NamedBonus => ({
  name,
  bonus,
  prof: proficient,
});

function resourcesOf(
  attributes: Attributes,
  block: StatBlock | null,
  abilities: readonly Told[],
): PcHealth['resources'] {
  const traits = (block?.traits ?? []).map(({ name, desc }) => ({ name, description: desc }));
  const text = [...traits, ...abilities]
    .map(({ name, description }) => `${name}. ${description}`)
    .join('\n');
  const dice = hitDiceOf(attributes, block);
  const { xp } = attributes;
  return [
    { label: 'Death saves', value: deathSaveWords(attributes) },
    { label: 'Spell slots', value: slotsLine(slotState(attributes, text)) },
    {
      label: 'Hit dice',
      value: dice.total > 0 ? `${dice.left} of ${dice.total} left (${dice.dice})` : '',
    },
    { label: 'XP', value: typeof xp === 'number' ? withCommas(xp) : '' },
  ].filter(({ value }) => value);
}

function deathSaveWords(attributes: Attributes): string {
  const { s: made, f: failed } = deathSavesOf(attributes);
  if (failed === 3) return '3 failed: dead';
  if (made === 3) return '3 made: stable';
  return made + failed > 0 ? `${made} made, ${failed} failed` : '';
}
