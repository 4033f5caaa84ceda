import { formatModifier } from '@shared/basics/numbers';
import { upperFirst } from '@shared/basics/upperFirst';
import { averageOf, readDice } from '@shared/stats/dice';

/** The figures of a creature's attack. */
export interface AttackFigures {
  kind: 'Melee' | 'Ranged' | 'Melee or Ranged';
  bonus: number;
  /** Feet. */
  reach?: number;
  /** Feet: "80/320". */
  range?: string;
  /** Without a type where one of the creature's traits chooses it. */
  damage: { dice: string; type: string }[];
}

/** "Melee Attack Roll: +5, reach 5 ft. Hit: 7 (1d8 + 3) Piercing damage plus 3 (1d6) Fire damage." */
export function attackText({ kind, bonus, reach, range, damage }: AttackFigures): string {
  const distances = [reach && `reach ${reach} ft.`, range && `range ${range} ft.`].filter(Boolean);
  const roll = `${kind} Attack Roll: ${formatModifier(bonus)}, ${distances.join(' or ')}`;
  const hits = damage.map(
    ({ dice, type }) => `${averaged(dice)} ${type ? `${upperFirst(type)} ` : ''}damage`,
  );
  return hits.length ? `${roll} Hit: ${hits.join(' plus ')}.` : roll;
}

/** The script that rolls an ability in a virtual tabletop's chat. */
export function chatMacro(name: string, desc: string, attack?: AttackFigures): string {
  const rolls = attack?.damage.map(({ dice, type }, at) => {
    const label = at === 0 ? 'damage' : `damage ${at + 1}`;
    return `{{${label}=[[${dice.replaceAll(' ', '')}]]${type && ` ${type}`}}}`;
  });
  return [
    '&{template:default}',
    `{{name=${name}}}`,
    ...(attack ? [`{{attack=[[1d20${formatModifier(attack.bonus)}]]}}`] : []),
    ...(rolls ?? []),
    `{{description=${desc}}}`,
  ].join(' ');
}

/** "9 (2d6 + 2)"; a flat number stays as it is. */
function averaged(dice: string): string {
  const parts = readDice(dice);
  return parts ? `${averageOf(parts.count, parts.die) + parts.bonus} (${dice})` : dice;
}
