import { campaignStore } from '@renderer/store/stores';
import { amountIn, hitIn, numbersIn } from '@shared/combat/fight/amounts';
import type { LimitedUse } from '@shared/combat/fight/creatureTexts';
import type { DamagePart, Hit } from '@shared/combat/fight/damage';
import type { HitAnswer } from '@shared/combat/fight/hitReactions';
import type { HitInText } from '@shared/combat/fight/hitsInText';
import { changeFight } from './changeFight';

/** What the game master points at in a fight, and has typed but not dealt yet. */
interface Picks {
  fightId: string | null;
  /** The turn that the fight is in. */
  turnOf: string;
  /** Whose page is open. It is left when the turn passes on. */
  picked: { id: string; turnOf: string } | null;
  /** Whom the next amount is for, while the attacker's page stays open. */
  aimed: { id: string; turnOf: string } | null;
  /** Those who take one damage together, in the order in which they were picked. */
  group: readonly string[];
  /** Those of them who made their save. */
  halved: readonly string[];
  /** Amounts by combatant; that of the group has a key of its own. */
  amounts: Readonly<Record<string, string>>;
  /** Whose amount was typed last, until one is dealt. */
  typedLast: string | null;
  /** What was made ready by a press, what is used up once it is dealt, and what kind of attack deals it. */
  offered: { amountOf: string; text: string; spends: Spends; by: HitBy } | null;
  /** Of every amount that is dealt in this turn: of "20+6" the first is the type of 20, the next that of 6. */
  damageTypes: readonly DamagePart['type'][];
  /** Whose attack gave these types: they say nothing of what hits that one. */
  typesFrom: string | null;
  /** The next damage is a critical hit: that counts for who is at 0 hit points. */
  isCritical: boolean;
  /** Conditions that are typed and not given yet, by combatant: a turn that passes takes none away. */
  conditions: Readonly<Record<string, TypedCondition>>;
}

type Spends = { id: string; key: string } | undefined;
/** "save": no attack roll; null: from close by or from afar. */
export type HitBy = 'melee' | 'ranged' | 'save' | null;

interface TypedCondition {
  name: string;
  rounds: string;
}
export const NO_CONDITION: TypedCondition = { name: '', rounds: '' };

const NONE: Omit<Picks, 'fightId'> = {
  turnOf: '',
  picked: null,
  aimed: null,
  group: [],
  halved: [],
  amounts: {},
  typedLast: null,
  offered: null,
  damageTypes: [],
  typesFrom: null,
  isCritical: false,
  conditions: {},
};

const NO_TYPES = { damageTypes: [], typesFrom: null };

export const GROUP = 'group';
export const GROUP_FIELD = 'amount-of-group';
export const HAND_FIELD = 'amount-in-hand';

export const usePicks = campaignStore<Picks>(() => ({ fightId: null, ...NONE }));

const { getState, setState } = usePicks;

/** Another fight begins with nothing picked, another turn with any type of damage. */
export function beginPicks(fightId: string, turnOf: string): void {
  if (getState().fightId !== fightId) setState({ fightId, ...NONE, turnOf });
  else if (getState().turnOf !== turnOf) setState({ turnOf, ...NO_TYPES, isCritical: false });
}

const pickedNow = (id: string) => ({ id, turnOf: getState().turnOf });

export function pick(id: string | null): void {
  setState({ picked: id === null ? null : pickedNow(id), aimed: null, group: [], halved: [] });
}

/** Whoever's own amount is typed is whom "Temp" and the type of damage are for, too. */
export function aimHere(id: string): void {
  if (getState().group.length === 0) setState({ aimed: pickedNow(id) });
}

/** The next amounts are for this one: they can be typed at once. */
export function aimAt(id: string): void {
  setState({ aimed: pickedNow(id), group: [], halved: [] });
  const field = document.getElementById(HAND_FIELD) as HTMLInputElement | null;
  field?.focus();
  field?.select();
}

/** Opens somebody's page, and leaves those who are picked together as they are. */
export function lookAt(id: string): void {
  setState({ picked: pickedNow(id), aimed: null });
}

/**
 * A hit as it would be typed: Enter deals it to those picked together, else to the one aimed at. What heals
 * is for whoever does it, until somebody is aimed at.
 */
export function offerHit(
  attackerId: string,
  likelyId: string | undefined,
  { hit, isMore, heals }: Pick<HitInText, 'hit' | 'isMore' | 'heals'>,
  by: HitBy,
  limit?: LimitedUse,
): void {
  const { group, aimed, turnOf, amounts, damageTypes } = getState();
  const isAimed = aimed?.turnOf === turnOf && aimed.id !== attackerId;
  const id = isAimed ? aimed.id : heals ? attackerId : likelyId;
  const typed = isMore && amounts[group.length > 0 ? GROUP : (id ?? '')];
  const offered = hit.map(({ amount }) => amount).join('+');
  const text = typed ? `${typed}+${offered}` : `${heals ? '+' : ''}${offered}`;
  const before = typed ? (numbersIn(typed) ?? []).map((_, at) => damageTypes[at] ?? '') : [];
  setState({
    damageTypes: [...before, ...hit.map(({ type }) => type)],
    typesFrom: attackerId === id ? null : attackerId,
  });
  // Such a blow at somebody who lies unconscious is a critical hit.
  setCritical(by === 'melee' && !heals);
  const amountOf = group.length > 0 ? GROUP : id;
  if (!amountOf) return;
  // The one before was for somebody else: what nobody has typed doesn't wait there.
  const earlier = getState().offered;
  if (earlier && earlier.amountOf !== amountOf && amounts[earlier.amountOf] === earlier.text) {
    typeAmount(earlier.amountOf, '');
  }
  typeAmount(amountOf, text);
  // Of several uses nobody knows whether this is the same one, for the next target.
  const spends = limit?.max === 1 ? { id: attackerId, key: limit.key } : undefined;
  setState({ offered: { amountOf, text, spends, by } });
  if (amountOf === GROUP) document.getElementById(GROUP_FIELD)?.focus();
  else aimAt(amountOf);
}

/** Whom a spell is most likely meant for. */
export function pickedTargets(): readonly string[] {
  const { group, aimed, turnOf } = getState();
  return group.length === 0 && aimed?.turnOf === turnOf ? [aimed.id] : group;
}

/** One more for the group, or one less. What was typed for one of them is now for all. */
export function mark(id: string): void {
  const { group, halved, amounts, offered } = getState();
  const isLeaving = group.includes(id);
  const next = isLeaving ? group.filter((one) => one !== id) : [...group, id];
  setState({ group: next, halved: halved.filter((one) => next.includes(one)) });
  const typed = amounts[id];
  if (isLeaving || !typed || (group.length > 0 && amounts[GROUP])) return;
  typeAmount(GROUP, typed);
  typeAmount(id, '');
  if (offered?.amountOf === id) setState({ offered: { ...offered, amountOf: GROUP } });
}

/** The same with the pointer: whoever was aimed at or picked before belongs to the group. */
export function pickMore(id: string): void {
  const { picked, aimed, group, turnOf } = getState();
  const before = [aimed, picked].find((one) => one?.turnOf === turnOf);
  if (group.length === 0 && before && before.id !== id) mark(before.id);
  mark(id);
}

/** By keys from one to the next: there it grows, on the way back it shrinks. */
export function markOnWay(from: string, to: string): void {
  const { group, picked, turnOf } = getState();
  if (group.includes(to)) mark(from);
  else {
    if (group.length === 0 && picked?.turnOf === turnOf) mark(from);
    mark(to);
  }
  lookAt(to);
}

export const leaveGroup = (): void => {
  setState({ group: [], halved: [] });
  typeAmount(GROUP, '');
};

export function setHalved(id: string, isHalved: boolean): void {
  const others = getState().halved.filter((one) => one !== id);
  setState({ halved: isHalved ? [...others, id] : others });
}

/** Of the numbers that are typed for somebody, or for the group. */
export const typesFor =
  (key: string) =>
  ({ damageTypes, typesFrom }: Picks): readonly DamagePart['type'][] =>
    typesFrom === key ? NO_TYPES.damageTypes : damageTypes;

/** The type of the first number of an amount, or of a later one. */
export function setDamageType(key: string, at: number, type: DamagePart['type']): void {
  const damageTypes = [...typesFor(key)(getState())];
  damageTypes[at] = type;
  setState({ damageTypes: Array.from(damageTypes, (known) => known ?? ''), typesFrom: null });
}

export const setCritical = (isCritical: boolean): void => setState({ isCritical });

export const typeAmount = (key: string, text: string): void =>
  setState(({ amounts, offered }) => ({
    amounts: { ...amounts, [key]: text },
    typedLast: text ? key : null,
    offered: text || offered?.amountOf !== key ? offered : null,
  }));

export const typeCondition = (id: string, part: Partial<TypedCondition>): void =>
  setState(({ conditions }) => ({
    conditions: { ...conditions, [id]: { ...(conditions[id] ?? NO_CONDITION), ...part } },
  }));

/** What an amount is typed for. */
export type Use = 'damage' | 'heal' | 'setHp' | 'tempHp';

/** What Enter does with a typed amount: "+4" gives hit points back, as it does where they are typed themselves. */
export function dealTyped(key: string, isHealing: boolean): void {
  const isGiven = getState().amounts[key]?.trim().startsWith('+');
  void spendAmount(key, isHealing || isGiven ? 'heal' : 'damage');
}

/**
 * Whose amount Enter deals from outside the fields: whom the next one is for, else the one that was typed
 * last. A second Enter deals nothing that was forgotten elsewhere.
 */
export function amountWaiting(targetId: string | undefined): string | undefined {
  const { amounts, group, typedLast } = getState();
  const keys = group.length > 0 ? [GROUP] : [targetId, typedLast];
  return (
    keys.find((key) => typeof key === 'string' && amountIn(amounts[key]) !== null) ?? undefined
  );
}

/** A reaction answers the hit that is typed: what is left of it is dealt with the same step. */
export async function answerHit(
  target: string,
  { by, name, of, level, guard }: HitAnswer,
  hit: Hit,
): Promise<void> {
  const { amounts, offered } = getState();
  const text = amounts[target] ?? '';
  typeAmount(target, '');
  const answer = await changeFight({
    kind: 'reaction',
    id: by.id,
    name: name.slice(0, 200),
    of: of.slice(0, 200),
    level,
    ac: guard.lasts ? guard.ac : undefined,
    answers: {
      target,
      hit,
      spends: offered?.amountOf === target ? offered.spends : undefined,
    },
  });
  if (answer === undefined && !getState().amounts[target]) typeAmount(target, text);
}

/** Takes the typed amount out of its field first, so that a second press deals nothing. */
export async function spendAmount(key: string, use: Use): Promise<void> {
  const { amounts, group, halved, isCritical, offered } = getState();
  const text = amounts[key] ?? '';
  const amount = amountIn(text);
  const isGroup = key === GROUP;
  if (amount === null || (isGroup && (use !== 'damage' || amount === 0))) return;
  const types = typesFor(key)(getState());
  typeAmount(key, '');
  setCritical(false);
  const answer = await changeFight(
    use === 'damage'
      ? {
          kind: use,
          ids: isGroup ? [...group] : [key],
          hit: hitIn(text, types)!,
          halved: isGroup ? [...halved] : [],
          critical: isCritical && !isGroup,
          spends: offered?.amountOf === key ? offered.spends : undefined,
        }
      : { kind: use, id: key, amount },
  );
  if (answer === undefined) {
    // Nothing typed is lost, unless something else has been typed since.
    if (getState().amounts[key]) return;
    typeAmount(key, text);
    setState({ offered });
  } else if (isGroup && getState().group === group) leaveGroup();
}
