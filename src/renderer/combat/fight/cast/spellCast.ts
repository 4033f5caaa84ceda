import { formatModifier } from '@shared/basics/numbers';
import { type CheckLine, casterChecks } from '@shared/combat/fight/castChecks';
import {
  type CastableSpell,
  type Outcome,
  type SlotChoice,
  slotChoices,
} from '@shared/combat/fight/casting';
import type { LimitedUse } from '@shared/combat/fight/creatureTexts';
import { effectsOn } from '@shared/combat/fight/effects';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import type { Guard } from '@shared/combat/fight/hitReactions';
import { usesLeft } from '@shared/combat/fight/limitedUses';
import {
  type KnownSpellRules,
  ruleKey,
  rulesAtSlot,
  type SpellRules,
  spellRulesFor,
} from '@shared/combat/fight/spellRules';
import type { Combatant } from '@shared/combat/fight/state';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { DAMAGE_TYPES, type DamageType } from '@shared/stats/damageTypes';
import { rollWords, sheetRolls } from '@shared/stats/spellDice';

/** What the game master has chosen for a spell, and typed. */
export interface CastDraft {
  slotKey: string | null;
  /** By target; a burst after the attack has rolls of its own. */
  rolls: Readonly<Record<string, string>>;
  outcomes: Readonly<Record<string, Outcome>>;
  /** Those a target gets; without an entry, all that the spell gives at once. */
  conditions: Readonly<Record<string, readonly string[]>>;
  /** Where it is one of several. */
  damageType: DamageType | null;
  /** What it protects from, where that is one of several. */
  resists: string | null;
  /** By target, where each has an amount of its own, or a type. */
  amounts: Readonly<Record<string, string>>;
  types: Readonly<Record<string, DamageType>>;
  /** What a reaction makes of the attack, by target. */
  guards: Readonly<Record<string, Guard>>;
  /** Whom the attack is for, where others are near; else it is the first one. */
  aimedAt: string | null;
}

export const NOTHING_CHOSEN: CastDraft = {
  slotKey: null,
  rolls: {},
  outcomes: {},
  conditions: {},
  damageType: null,
  resists: null,
  amounts: {},
  types: {},
  guards: {},
  aimedAt: null,
};

/** A spell in the hands of its caster. */
export interface SpellCast {
  told: KnownSpellRules;
  /** What of it holds for this slot. */
  rules: SpellRules;
  /** As the lists of the rules have it. */
  known: SrdSpell | undefined;
  /** That of the slot; of a cantrip, that of its caster. */
  level: number;
  slots: SlotChoice[];
  slot: SlotChoice | undefined;
  /** It was cast before, and is used again. */
  goesOn: boolean;
  /** Of a spell that can be cast so often a day. */
  daily: { left: number; max: number } | null;
  how: string;
  checks: CheckLine[];
  attack: number | null;
  dc: number | null;
  /** What the caster's ability adds. */
  modifier: number;
  /** The kinds of damage that come at once; "" heals. */
  types: (DamageType | '')[];
}

/** What a roll of its dice is for: a hit, the burst after it, or those whom its caster heals instead. */
export type Part = 'cast' | 'burst' | 'mercy';

export interface RolledPart {
  type: DamageType | '';
  of: Part;
}

/** The amounts that hold for all targets. Where each has its own, somebody who has none can still say 0. */
export function rolledParts({ rules, types }: SpellCast, hasTargets: boolean): RolledPart[] {
  if (rules.amounts !== 'same' && hasTargets) return [];
  return [
    ...types.map((type) => ({ type, of: 'cast' as const })),
    ...damageTypesIn(rules.burst).map((type) => ({ type, of: 'burst' as const })),
    ...(rules.mercy ? [{ type: '', of: 'mercy' } as const] : []),
  ];
}

export function spellCast(
  fight: CombatView,
  caster: Combatant,
  spell: CastableSpell,
  draft: CastDraft,
  spells: readonly SrdSpell[],
): SpellCast {
  const { state, info, spellRules } = fight;
  const card = info[caster.entityId ?? ''];
  const told = spellRulesFor(spell.name, spell.text, spellRules, spells);
  const own = told.rules.level;
  const isHeld = told.rules.repeats && ruleKey(caster.conc ?? '') === ruleKey(spell.name);
  const slots =
    own > 0 && !spell.useKey && card
      ? [...(isHeld ? [goingOn(caster.concLevel ?? own)] : []), ...slotChoices(card.slots, own)]
      : [];
  const slot =
    slots.find(({ key }) => key === draft.slotKey) ??
    slots.find(({ left }) => left > 0) ??
    slots[0];
  const goesOn = slot?.key === GOES_ON;
  const use = card?.limited.find(({ key }) => key === spell.useKey);
  const daily = use ? { max: use.max, left: usesLeft(caster, use) } : null;
  const level = own === 0 ? (card?.level ?? 1) : (slot?.level ?? spell.level ?? own);
  const rules = withResistance(rulesAtSlot(told.rules, level), draft);
  const isOwnTurn = state.combatants[state.turn]?.id === caster.id;
  const checks = casterChecks(
    rules,
    {
      name: caster.name,
      conditions: [
        ...caster.conditions.map(({ name }) => name),
        ...(isDying(caster) ? ['Unconscious'] : []),
      ],
      effects: effectsOn(state, caster.id).map(({ name }) => name),
      slotOk: slot ? slot.left > 0 : daily?.left !== 0,
      turn: isOwnTurn && caster.cast?.round === state.round ? caster.cast : null,
      concentrating: goesOn ? null : caster.conc,
    },
    slot !== undefined && !goesOn,
  );
  const dc = spell.dc ?? card?.saveDc ?? null;
  return {
    told,
    rules,
    known: spells.find(({ name }) => ruleKey(name) === ruleKey(spell.name)),
    level,
    slots,
    slot,
    goesOn,
    daily,
    how: howCast(rules, level, slot, use),
    checks,
    dc,
    modifier: card?.casting ?? 0,
    // Both are made of the same numbers.
    attack: spell.attack ?? (dc === null ? null : dc - 8),
    types: typesAtOnce(rules, spell, draft),
  };
}

/** "DC 15" and "10d6": what one says and rolls at the table. */
export function figuresOf(
  { rules, attack, dc, known, level }: SpellCast,
  { text }: CastableSpell,
): string[] {
  const [, told = ''] = /\b(?:Failure|Hit): \d+ \((\d+d\d+[^)]*)\)/.exec(text) ?? [];
  const burst = known?.burst && { ...known, damage: known.burst, healing: undefined };
  return [
    (rules.save || rules.againSave) && dc !== null && `DC ${dc}`,
    rules.attack && attack !== null && `${formatModifier(attack)} to hit`,
    known ? rollWords(sheetRolls(text, known), level, true) : told,
    burst && `then ${rollWords(burst, level, true)}`,
  ].filter((figure) => !!figure) as string[];
}

const GOES_ON = 'on';
const goingOn = (level: number): SlotChoice => ({
  key: GOES_ON,
  label: `Again, no slot (cast at level ${level})`,
  level,
  pact: false,
  left: 1,
});

/** "level 5 slot", "1/Day, level 7", "cantrip" */
function howCast(
  rules: SpellRules,
  level: number,
  slot: SlotChoice | undefined,
  use: LimitedUse | undefined,
): string {
  if (slot?.key === GOES_ON) return 'again';
  if (slot) return slot.pact ? `Pact slot, level ${slot.level}` : `level ${slot.level} slot`;
  const often = use && (use.recharge ? `Recharge ${use.recharge}` : `${use.max}/Day`);
  const words = rules.level > 0 ? `level ${level}` : 'cantrip';
  return often ? `${often}, ${words}` : words;
}

const withResistance = (rules: SpellRules, { resists }: CastDraft): SpellRules =>
  rules.resistsOne ? { ...rules, resists: [resists ?? rules.resists[0]!] } : rules;

/** In the order of the spell's own text. */
export const damageTypesOf = ({ damage }: SpellRules): DamageType[] => damageTypesIn(damage);

const damageTypesIn = (names: readonly string[]) =>
  names.filter((type): type is DamageType => DAMAGE_TYPES.some((known) => known === type));

function typesAtOnce(
  rules: SpellRules,
  { text }: CastableSpell,
  { damageType }: CastDraft,
): SpellCast['types'] {
  if (rules.atOnce !== 'all') return [];
  if (rules.heal || rules.tempHp) return [''];
  const types = damageTypesOf(rules);
  if (rules.together || types.length === 0) return types;
  // The sheet can say which it is for this caster.
  const [, told = ''] = /\) (\w+) damage/.exec(text) ?? [];
  return [damageType ?? types.find((type) => type === told.toLowerCase()) ?? types[0]!];
}
