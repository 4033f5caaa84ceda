import type { FightChange } from '@shared/combat/fight/changes';
import { FIGHT_LIMITS } from '@shared/combat/fight/state';
import { create } from 'zustand';
import { changeFight } from './changeFight';

export type DamageType = Extract<FightChange, { kind: 'damage' }>['damageType'];

/** What the game master points at in a fight, and has typed but not dealt yet. */
interface Picks {
  fightId: string | null;
  /** Whose page is open. It is left when the turn passes on. */
  picked: { id: string; turnOf: string | undefined } | null;
  /** Two or more who take one damage together, in the order in which they were picked. */
  group: readonly string[];
  /** Those of them who made their save. */
  halved: readonly string[];
  /** Amounts by combatant; that of the group has a key of its own. */
  amounts: Readonly<Record<string, string>>;
  damageType: DamageType;
  /** Conditions that are typed and not given yet, by combatant: a turn that passes takes none away. */
  conditions: Readonly<Record<string, TypedCondition>>;
}

interface TypedCondition {
  name: string;
  rounds: string;
}
export const NO_CONDITION: TypedCondition = { name: '', rounds: '' };

const NONE: Omit<Picks, 'fightId'> = {
  picked: null,
  group: [],
  halved: [],
  amounts: {},
  damageType: '',
  conditions: {},
};

export const GROUP = 'group';

export const usePicks = create<Picks>(() => ({ fightId: null, ...NONE }));

const { getState, setState } = usePicks;

/** Another fight begins with nothing picked. */
export function beginPicks(fightId: string): void {
  if (getState().fightId !== fightId) setState({ fightId, ...NONE });
}

export function pick(id: string | null, turnOf: string | undefined): void {
  setState({ picked: id === null ? null : { id, turnOf }, group: [], halved: [], damageType: '' });
}

/** One more for the group, or one less. Whoever was picked before belongs to it. */
export function pickMore(id: string, turnOf: string | undefined): void {
  const { picked, group, halved } = getState();
  const isPicked = picked && picked.turnOf === turnOf;
  const before = group.length > 0 ? group : isPicked ? [picked.id] : [];
  const next = before.includes(id) ? before.filter((one) => one !== id) : [...before, id];
  if (next.length < 2) pick(next[0] ?? null, turnOf);
  else setState({ group: next, halved: halved.filter((one) => next.includes(one)) });
}

export const leaveGroup = (): void => {
  setState({ group: [], halved: [], damageType: '' });
  typeAmount(GROUP, '');
};

export function setHalved(id: string, isHalved: boolean): void {
  const others = getState().halved.filter((one) => one !== id);
  setState({ halved: isHalved ? [...others, id] : others });
}

export const setDamageType = (damageType: DamageType): void => setState({ damageType });

export const typeAmount = (key: string, text: string): void =>
  setState(({ amounts }) => ({ amounts: { ...amounts, [key]: text } }));

export const typeCondition = (id: string, part: Partial<TypedCondition>): void =>
  setState(({ conditions }) => ({
    conditions: { ...conditions, [id]: { ...(conditions[id] ?? NO_CONDITION), ...part } },
  }));

/** The amount that a text holds; null when it is none. */
export function amountIn(text = ''): number | null {
  const amount = text.trim() === '' ? Number.NaN : Math.round(Number(text));
  return amount >= 0 && amount <= FIGHT_LIMITS.hp ? amount : null;
}

/** What an amount is typed for. */
export type Use = 'damage' | 'heal' | 'setHp' | 'tempHp';

/** Takes the typed amount out of its field first, so that a second press deals nothing. */
export async function spendAmount(
  key: string,
  use: Use,
  damageType: DamageType = '',
): Promise<void> {
  const { amounts, group, halved } = getState();
  const text = amounts[key] ?? '';
  const amount = amountIn(text);
  const isGroup = key === GROUP;
  if (amount === null || (isGroup && (use !== 'damage' || amount === 0))) return;
  typeAmount(key, '');
  const answer = await changeFight(
    use === 'damage'
      ? {
          kind: use,
          ids: isGroup ? [...group] : [key],
          amount,
          damageType,
          halved: isGroup ? [...halved] : [],
        }
      : { kind: use, id: key, amount },
  );
  if (answer === undefined) {
    // Nothing typed is lost, unless something else has been typed since.
    if (!getState().amounts[key]) typeAmount(key, text);
  } else if (isGroup && getState().group === group) leaveGroup();
}
