import {
  type Combatant,
  type CombatState,
  cameNow,
  type Effect,
  FIGHT_LIMITS,
  withLines,
} from './state';

/** Spells and terrain that come up often, ready to be added to a fight. */
export const EFFECT_PRESETS: readonly (Pick<Effect, 'name' | 'scope' | 'trigger' | 'note'> &
  Partial<Effect> & {
    /** A spell that somebody concentrates on. */
    isHeld?: true;
  })[] = [
  {
    name: 'Spike Growth',
    isHeld: true,
    scope: 'some',
    trigger: 'move',
    damage: '2d4 piercing',
    rounds: 100,
    note: 'Difficult terrain; no saving throw. Hidden: Wisdom (Perception) against the spell save DC to notice it.',
  },
  {
    name: 'Web',
    isHeld: true,
    scope: 'some',
    trigger: 'enter',
    save: 'DEX',
    rounds: 600,
    note: 'Restrained on a failure; difficult terrain, lightly obscured. Burns: 2d4 fire.',
  },
  {
    name: 'Entangle',
    isHeld: true,
    scope: 'some',
    trigger: 'cast',
    save: 'STR',
    rounds: 10,
    note: 'Restrained on a failure; difficult terrain. Escape: an action and Strength (Athletics) against the DC.',
  },
  {
    name: 'Grease',
    scope: 'some',
    trigger: 'stay',
    save: 'DEX',
    rounds: 10,
    note: 'Prone on a failure; difficult terrain.',
  },
  {
    name: 'Fog Cloud',
    isHeld: true,
    scope: 'some',
    trigger: 'always',
    rounds: 600,
    note: 'Heavily obscured: creatures inside are effectively blinded.',
  },
  {
    name: 'Darkness',
    isHeld: true,
    scope: 'some',
    trigger: 'always',
    rounds: 100,
    note: 'Magical darkness: darkvision cannot see through it.',
  },
  {
    name: 'Moonbeam',
    isHeld: true,
    scope: 'some',
    trigger: 'stay',
    save: 'CON',
    damage: '2d10 radiant',
    onSave: 'half',
    rounds: 10,
    note: 'On a failure, a creature in another shape is back in its own.',
  },
  {
    name: 'Spirit Guardians',
    isHeld: true,
    scope: 'some',
    trigger: 'stay',
    save: 'WIS',
    damage: '3d8 radiant or necrotic',
    onSave: 'half',
    rounds: 100,
    note: 'Speed halved in the aura.',
  },
  {
    name: 'Cloud of Daggers',
    isHeld: true,
    scope: 'some',
    trigger: 'stay',
    damage: '4d4 slashing',
    rounds: 10,
    note: 'Once a turn.',
  },
  {
    name: 'Wall of Fire',
    isHeld: true,
    scope: 'some',
    trigger: 'stay',
    damage: '5d8 fire',
    rounds: 10,
    note: 'Also when it ends its turn within 10 ft of the hot side. Only when the wall appears, a DEX save halves it.',
  },
  {
    name: 'Silence',
    isHeld: true,
    scope: 'some',
    trigger: 'always',
    rounds: 100,
    note: 'No sound: no spells with a Verbal component; deafened inside; immune to thunder damage.',
  },
  {
    name: 'Strong wind',
    scope: 'all',
    trigger: 'start',
    save: 'STR',
    dc: 12,
    note: 'Pushed 10 ft or knocked prone on a failure (DM). Ranged attacks have disadvantage; flying needs a landing at the end of a turn.',
  },
  {
    name: 'Difficult terrain',
    scope: 'some',
    trigger: 'always',
    note: 'Each foot costs an extra foot of movement.',
  },
  {
    name: 'Ice',
    scope: 'some',
    trigger: 'enter',
    save: 'DEX',
    dc: 10,
    note: 'Prone on a failure; difficult terrain.',
  },
  {
    name: 'Deep water',
    scope: 'some',
    trigger: 'always',
    note: 'Swimming: without a Swim Speed each foot costs 1 extra, and melee weapon attacks have Disadvantage unless they deal piercing damage.',
  },
  {
    name: 'Lava',
    scope: 'some',
    trigger: 'enter',
    damage: '10d10 fire',
    note: 'When it enters or starts its turn in it (DM: 6d10 for a brief touch).',
  },
];

export const TRIGGER_TEXTS: Record<Effect['trigger'], string> = {
  start: 'at the start of its turn',
  end: 'at the end of its turn',
  enter: 'when it enters or starts its turn there',
  stay: 'when it enters or ends its turn there',
  cast: 'once, when it appears',
  move: 'for each 5 ft it moves there',
  always: 'while there',
};

export function effectsOn({ effects }: CombatState, id: string): Effect[] {
  return effects.filter(({ scope, ids }) => scope === 'all' || ids.includes(id));
}

/** Thorns on the ground: on its own turn, for each 5 feet that somebody moves there. */
export const onItsPath = (state: CombatState, one: Combatant): Effect[] =>
  state.combatants[state.turn] === one && !one.out
    ? effectsOn(state, one.id).filter(({ trigger, damage }) => trigger === 'move' && damage)
    : [];

/** Its rounds are turns of whoever holds it, else of the one whose turn it is. */
export function withEffect(state: CombatState, effect: Effect): CombatState {
  if (state.effects.length >= FIGHT_LIMITS.effects) {
    throw new Error(`A fight can hold at most ${FIGHT_LIMITS.effects} effects`);
  }
  const turnsOf = effect.heldBy ?? state.combatants[state.turn]?.id ?? null;
  const counted = turnsOf ? cameNow(state, turnsOf, { ...effect, turnsOf }) : effect;
  const line = effectLabel(effect).replace(/\.$/, '');
  return withLines(
    { ...state, effects: [...state.effects, counted] },
    `Round ${state.round}: ${line}.`,
  );
}

/** "Grease: DEX save, when it enters or starts its turn there. Prone on a failure." */
export function effectLabel({ name, save, dc, damage, onSave, trigger, note }: Effect): string {
  const saving = save && [
    `${save} save${dc ? ` DC ${dc}` : ''}`,
    damage && `: ${damage}`,
    onSave && ` (${onSave} on a success)`,
  ];
  const what = saving ? saving.filter(Boolean).join('') : damage || note || 'in effect';
  const when = trigger === 'always' ? '' : `, ${TRIGGER_TEXTS[trigger]}`;
  return `${name}: ${what}${when}${save && note ? `. ${note}` : ''}`;
}
