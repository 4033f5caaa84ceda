import { macroAfter, macroFor } from './abilityTexts';
import { type AttackSpec, abilityFromAttack } from './attacks';

interface AbilityTexts {
  name: string;
  description: string;
  macroText: string;
}

const TEXT = new RegExp(
  [
    '^(?:(?<attackType>[A-Z][A-Za-z ]+) Attack Roll: (?<toHit>[+-]\\d+)',
    '|(?<ability>[A-Z][a-z]+) Saving Throw: DC (?<dc>\\d+))',
    '(?:, (?<reach>.+?))??\\.',
    '(?: (?:Hit|Failure): (?<damage>\\d+ \\(.+?(?:damage|regained))\\.)?',
    '(?: (?<note>.+))?$',
  ].join(''),
  's',
);
const DAMAGE =
  /^\d+ \((?<dice>\d+d\d+)(?: (?<sign>[+−]) (?<bonus>\d+))?\) (?:(?<type>.+) )?(?:damage|Hit Points regained)$/;

/**
 * What `abilityFromAttack` wrote an ability from; null where it didn't, or where somebody has changed
 * the text since: its macro then tells something else.
 */
export function readAttack({ name, description, macroText }: AbilityTexts): AttackSpec | null {
  const { toHit, attackType, ability, dc, reach, damage, note } =
    TEXT.exec(description)?.groups ?? {};
  const spec: AttackSpec = {
    name: macroName({ macroText }) ?? name,
    kind: 'ACTION',
    toHit: toHit ? Number(toHit) : null,
    attackType,
    reach: reach ?? '',
    save: ability ? { dc: Number(dc), ability } : null,
    damage: damage ? damage.split(' plus ').map(readDamage) : [],
    note: note ?? '',
  };
  const built = abilityFromAttack(spec);
  const isSame =
    built.description === description &&
    [built.macroText, macroFor({ name, description, macroText: '' })].includes(macroText);
  return isSame ? spec : null;
}

/** The macro of a text that was changed by hand: one that the program wrote follows it. */
export function macroOfChanged(ability: AbilityTexts, description: string): string | undefined {
  const isWritten = ability.macroText && readAttack(ability);
  return isWritten
    ? macroFor({ ...ability, description, macroText: '' })
    : macroAfter(ability, description);
}

/** The name that a macro shows; undefined for one of another form. */
export const macroName = ({ macroText }: Pick<AbilityTexts, 'macroText'>): string | undefined =>
  /\{\{name=([^}]*)\}\}/.exec(macroText)?.[1];

function readDamage(text: string): AttackSpec['damage'][number] {
  const { dice = '', sign, bonus, type = '' } = DAMAGE.exec(text)?.groups ?? {};
  const isHealing = text.endsWith('regained');
  return {
    dice,
    bonus: Number(bonus ?? 0) * (sign === '−' ? -1 : 1),
    type: isHealing ? 'Healing' : type,
  };
}
