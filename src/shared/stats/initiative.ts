import { formatModifier } from '@shared/basics/numbers';
import { type Attributes, textOf } from '@shared/cards/cards';
import { abilityModifier, type StatBlock } from '@shared/store/statBlock';

/** What a stat block adds to an initiative roll: many creatures are quicker than their Dexterity. */
export const blockInitiative = ({ initiative, dex }: StatBlock): string =>
  initiative.trim() || formatModifier(abilityModifier(dex));

/** The game master's own figure comes first. */
export const initiativeOf = (attributes: Attributes, block: StatBlock): string =>
  textOf(attributes, 'initiative').trim() || blockInitiative(block);

/** "+17 (27)": the roll, and the score of whoever doesn't roll. */
export function initiativeWords(block: StatBlock): string {
  const bonus = blockInitiative(block);
  const number = Number(bonus.replace('−', '-'));
  return Number.isNaN(number) ? bonus : `${bonus} (${10 + number})`;
}
