import type { EntityView } from '@shared/cards/cards';
import type { SrdAttacks } from '@shared/rulebooks/srd';
import { classesOf } from '@shared/store/characters';
import { ABILITY_KEYS, type AbilityKey } from '@shared/store/statBlock';
import { macroAfter } from './abilityTexts';
import { type AttackNumbers, attackNumbers, type OwnBonus, ownBonuses } from './attackNumbers';
import { type AttackSpec, abilityFromAttack, spellOf, weaponAttack } from './attacks';
import { macroName, readAttack } from './readAttack';

type Card = Pick<EntityView, 'type' | 'attributes'>;

interface Ability {
  id: string;
  name: string;
  description: string;
  macroText: string;
}

type Rules = Pick<SrdAttacks, 'weapons' | 'spells'>;

/** An attack or spell as somebody with these numbers has it. */
type Recipe = (numbers: AttackNumbers) => AttackSpec;

/**
 * The attacks and spells whose numbers move with a changed sheet. The program wrote a text, and nobody
 * has changed it since, where it is just what the sheet gave before. Every other one stays as it is.
 */
export function followSheet(
  abilitiesOf: () => readonly Ability[],
  before: Card,
  after: Card,
  rules: () => SrdAttacks,
): Ability[] {
  const old = attackNumbers(before);
  const now = attackNumbers(after);
  if (isSame(old, now)) return [];
  const abilities = abilitiesOf();
  if (abilities.length === 0) return [];

  const ofRules = new Map<string, { recipe: Recipe; spec: AttackSpec }>();
  for (const recipe of recipesOf(namedLike(abilities, rules()), old, now, after)) {
    const written = recipe(old);
    for (const spec of [written, ...asOnceWritten(written)]) {
      const { description } = abilityFromAttack(spec);
      if (!ofRules.has(description)) ofRules.set(description, { recipe, spec });
    }
  }
  return abilities.flatMap((ability) => {
    const own = ownRecipe(ability, old);
    const { recipe, spec } =
      ofRules.get(ability.description) ?? (own && { recipe: own, spec: own(old) }) ?? {};
    if (!recipe || !spec) return [];
    const [was, is] = [abilityFromAttack(spec), abilityFromAttack(recipe(now))];
    const macroText =
      ability.macroText === was.macroText
        ? is.macroText
        : (macroAfter(ability, is.description) ?? ability.macroText);
    const isMoved = is.description !== ability.description || macroText !== ability.macroText;
    return isMoved ? [{ ...ability, description: is.description, macroText }] : [];
  });
}

/**
 * Earlier versions called every spell attack a ranged one and left the modifier out of its damage. Of
 * several kinds of damage they told the first.
 */
function asOnceWritten(spec: AttackSpec): AttackSpec[] {
  const [first] = spec.damage;
  if (spec.kind !== 'SPELL' || !first) return [];
  const { burst, ...rest } = spec;
  if (spec.attackType === 'Melee spell' && spec.toHit !== null) {
    return [{ ...rest, attackType: 'Ranged spell', damage: [{ ...first, bonus: 0 }] }];
  }
  const [type = ''] = first.type.split(' or ');
  return [{ ...rest, damage: [{ ...first, type }] }];
}

/** Those of the rules whose names stand on the card. A renamed one still has its name in its macro. */
function namedLike(abilities: readonly Ability[], { weapons, spells }: SrdAttacks): Rules {
  const names = abilities.flatMap((ability) => [ability.name, macroName(ability) ?? '']);
  const plain = new Set(names.map((name) => name.replace(/ \+\d$/, '')));
  const isThere = ({ name }: { name: string }) => plain.has(name);
  return { weapons: weapons.filter(isThere), spells: spells.filter(isThere) };
}

function isSame(old: AttackNumbers, now: AttackNumbers): boolean {
  const keys = ['proficiency', 'casts', 'spellBonus', 'level'] as const;
  return (
    keys.every((key) => old[key] === now[key]) &&
    ABILITY_KEYS.every((key) => old.block[key] === now.block[key])
  );
}

const CASTS_WITH: Readonly<Record<string, AbilityKey>> = {
  bard: 'cha',
  cleric: 'wis',
  druid: 'wis',
  paladin: 'cha',
  ranger: 'wis',
  sorcerer: 'cha',
  warlock: 'cha',
  wizard: 'int',
};

const MENTAL = ['int', 'wis', 'cha'] as const;

/** Every weapon and spell of the rules, in every way that the dialog adds it. */
function recipesOf(
  { weapons, spells }: Rules,
  old: AttackNumbers,
  now: AttackNumbers,
  { attributes }: Card,
): Recipe[] {
  const ofClasses = classesOf(attributes).flatMap(
    ({ name }) => CASTS_WITH[name.trim().toLowerCase()] ?? [],
  );
  // A cleric who is a wizard, too, goes on casting the cleric's spells with Wisdom.
  const hasBoth = ofClasses.includes(old.casts) && ofClasses.includes(now.casts);
  return [
    ...weapons.flatMap((weapon) =>
      [true, false].flatMap((proficient) =>
        [0, 1, 2, 3].map(
          (magic): Recipe =>
            ({ block, proficiency }) =>
              weaponAttack(weapon, block, proficiency, { proficient, magic }),
        ),
      ),
    ),
    // A single spell can come from elsewhere, such as a feat, with an ability of its own.
    ...[...new Set([old.casts, ...ofClasses, ...MENTAL])].flatMap((ability) =>
      spells.map(
        (spell): Recipe =>
          (numbers) => {
            const casts = ability === old.casts && !hasBoth ? numbers.casts : ability;
            return spellOf(spell, { ...numbers, casts });
          },
      ),
    ),
  ];
}

/** The most that magic or a feat adds to an attack of one's own. */
const MOST_EXTRA = 3;

/** An attack of one's own, or of a creature of the rules: what its numbers are made of shows in them. */
function ownRecipe(ability: Ability, old: AttackNumbers): Recipe | null {
  const spec = readAttack(ability);
  if (!spec) return null;
  const { toHit, save, damage } = spec;
  const roll = toHit ?? (save ? save.dc - 8 : null);
  if (roll === null) return null;

  const bonuses = damage.map(({ bonus }) => bonus).filter((bonus) => bonus !== 0);
  const ways = usualAbilities(spec, old).flatMap((uses) =>
    [true, false].map((isProficient): OwnBonus => {
      const { roll: plain } = ownBonuses(old, { uses, isProficient, extra: 0 });
      return { uses, isProficient, extra: roll - plain };
    }),
  );
  const [way] = ways
    .filter((way) => way.extra >= 0 && way.extra <= MOST_EXTRA)
    .filter((way) => bonuses.every((bonus) => bonus === ownBonuses(old, way).damage))
    .sort((a, b) => a.extra - b.extra);
  if (!way) return null;

  const isWeapon = toHit !== null && !spec.attackType?.endsWith('spell');
  const adds = (bonus: number, at: number) =>
    bonus !== 0 || (isWeapon && at === 0 && ownBonuses(old, way).damage === 0);
  return (numbers) => {
    const bonus = ownBonuses(numbers, way);
    return {
      ...spec,
      toHit: toHit === null ? null : bonus.roll,
      save: save && { ...save, dc: 8 + bonus.roll },
      damage: damage.map((part, at) =>
        adds(part.bonus, at) ? { ...part, bonus: bonus.damage } : part,
      ),
    };
  };
}

/** All six, the likeliest first. */
function usualAbilities({ attackType, save }: AttackSpec, { casts }: AttackNumbers): AbilityKey[] {
  const isCast = save !== null || attackType?.endsWith('spell');
  const usual: AbilityKey[] = isCast
    ? [casts, 'con']
    : attackType === 'Ranged'
      ? ['dex', 'str']
      : ['str', 'dex'];
  return [...new Set([...usual, casts, ...ABILITY_KEYS])];
}
