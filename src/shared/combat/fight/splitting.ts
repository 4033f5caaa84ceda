import { groupBy } from '@shared/basics/groupBy';
import { type Combatant, type CombatState, FIGHT_LIMITS, withLines } from './state';
import { baseName, SIZES } from './words';

const MEDIUM = SIZES.indexOf('Medium');
const LETTERS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];

/** Two smaller ones take its place, each with half its hit points. */
export function splitCombatant(state: CombatState, id: string, size = ''): CombatState {
  const at = state.combatants.findIndex((one) => one.id === id);
  const whole = state.combatants[at];
  if (!whole) return state;
  const say = (text: string) => withLines(state, `Round ${state.round}: ${text}`);
  if (whole.hp < 10) return say(`${whole.name} has fewer than 10 hit points and does not split.`);
  const known = placeOf(size);
  const place = known - whole.shrink;
  if (known >= 0 && place < MEDIUM) {
    return say(`${whole.name} is too small to split (it must be Medium or larger).`);
  }
  if (state.combatants.length >= FIGHT_LIMITS.combatants) {
    return say(
      `${whole.name} does not split: a fight can hold at most ${FIGHT_LIMITS.combatants} combatants.`,
    );
  }

  const hp = Math.floor(whole.hp / 2);
  const sizeWord = known >= 0 ? SIZES[place - 1]!.toLowerCase() : 'one size smaller';
  const [name, otherName] = freeNames(state, whole);
  const first: Combatant = {
    ...whole,
    name,
    hp,
    maxHp: hp,
    shrink: Math.min(5, whole.shrink + 1),
    // Its card tells of the whole one.
    companion: false,
    notes: `${whole.notes} (${sizeWord} after splitting)`.trim(),
  };
  const second: Combatant = {
    ...first,
    id: freeId(state, whole),
    name: otherName,
    conditions: [],
    legendaryUsed: 0,
    rounds: {},
    // One mind concentrates, not two.
    conc: null,
    owes: [],
  };
  const combatants = state.combatants.toSpliced(at, 1, first, second);
  const turn = at < state.turn ? state.turn + 1 : state.turn;
  return withLines(
    { ...state, combatants, turn },
    `Round ${state.round}: ${whole.name} splits into ${name} and ${otherName}, ${hp} HP each, ${sizeWord}.`,
  );
}

const placeOf = (size: string): number =>
  SIZES.findIndex((name) => name.toLowerCase() === size.trim().toLowerCase());

/** What it is by now, where its card says what it was whole. */
export function sizeNow({ shrink }: Pick<Combatant, 'shrink'>, size = ''): string {
  const place = placeOf(size);
  return shrink > 0 && place >= 0 ? SIZES[Math.max(0, place - shrink)]! : size;
}

/** Letters first; a swarm that has used them all goes on in numbers. */
function freeNames(state: CombatState, whole: Combatant): [string, string] {
  const base = baseName(whole.name);
  const taken = new Set(state.combatants.filter((one) => one !== whole).map((one) => one.name));
  const numbers = Array.from({ length: FIGHT_LIMITS.combatants + 2 }, (_, at) => at + 2);
  const free = [...LETTERS, ...numbers]
    .map((mark) => `${base} ${mark}`)
    .filter((name) => !taken.has(name));
  return [free[0]!, free[1]!];
}

/** The id of the creature that a part has split from; its own when it never did. */
const rootOf = ({ id }: Pick<Combatant, 'id'>) => id.replace(/-split-.*$/, '');

/** Each creature with all the parts that it has split into by now. */
export function wholeCreatures(combatants: readonly Combatant[]): Combatant[][] {
  return [...groupBy(combatants, rootOf).values()];
}

/** Short, however often its parts have split. */
function freeId({ combatants, round }: CombatState, one: Combatant): string {
  const root = rootOf(one);
  let count = combatants.length;
  const idOf = () => `${root}-split-${round}-${count}`;
  while (combatants.some((one) => one.id === idOf())) count++;
  return idOf();
}
