import { expect, test } from 'vitest';
import type { CombatantInfo } from './fightView';
import { combatHints } from './morale';
import { textSpellRules } from './spellRules';
import { type Combatant, type CombatState, newCombatant } from './state';
import {
  averageDamage,
  effectScore,
  groupActions,
  likelyTarget,
  likelyThisTurn,
  withNamedActions,
} from './turnSuggestions';

const NONE = Array<number>(9).fill(0);
const aCard = (more: Partial<CombatantInfo>): CombatantInfo => ({
  attributes: {},
  cardType: 'MONSTER',
  onBoard: null,
  creatureType: '',
  leader: false,
  boosts: [],
  traits: [],
  auras: [],
  leftBehind: [],
  legendary: false,
  recharge: [],
  cr: '1',
  level: null,
  xp: 0,
  pp: null,
  saveDc: null,
  casting: 0,
  saveDcs: [],
  initiative: null,
  dexterity: 0,
  saves: null,
  resist: '',
  immune: '',
  vuln: '',
  condImmune: '',
  size: '',
  magicResist: false,
  limited: [],
  legendaryActions: 0,
  lair: false,
  mirrorImage: false,
  displacement: false,
  actions: [],
  slots: { max: NONE, bonus: NONE, used: NONE, pact: { count: 0, level: 1, used: 0 } },
  spellList: [],
  actionGroups: {},
  pc: null,
  ...more,
});
const action = (name: string, full: string, kind: CombatantInfo['actions'][number]['kind']) => ({
  name,
  kind,
  text: full,
  full,
});
const who = (name: string, more: Partial<Combatant> = {}) => ({
  ...newCombatant({ id: name, entityId: name, name, side: 'foe', hp: 20, maxHp: 20 }),
  ...more,
});
const aFight = (...combatants: Combatant[]): CombatState => ({
  round: 1,
  turn: 0,
  combatants,
  log: [],
  effects: [],
});
const DOWN = { out: 'down', hp: 0 } as const;
const hintsOf = (combatants: Combatant[], cards: Record<string, CombatantInfo> = {}) =>
  combatHints(aFight(...combatants), cards).map(({ text }) => text);

const goblins = [who('Goblin 1', DOWN), who('Goblin 2', DOWN), who('Goblin 3')];
const LAST = 'Goblin 3 is the last one standing: a good moment to surrender or run.';
test.each<[string, Combatant[], string[]]>([
  [
    'two of three',
    goblins,
    ['Goblin: half are down (2 of 3). The last one may flee or surrender.', LAST],
  ],
  ['one of three', goblins.with(0, who('Goblin 1')), []],
  [
    'all of them',
    goblins.map((one) => ({ ...one, ...DOWN })),
    ['No foes left standing: the fight is won. End combat to log it.'],
  ],
  [
    'guards whose captain stands',
    [who('Guard 1', DOWN), who('Guard 2'), who('Captain Vex')],
    ['Guard: half are down, but guards hold their ground while Captain Vex still stands.'],
  ],
  [
    'guards whose captain has fled',
    [who('Guard 1'), who('Guard 2'), who('Captain Vex', { out: 'fled' })],
    ['Captain Vex has fled: 2 followers may lose heart and flee or surrender.'],
  ],
  ['only allies', [who('Ana', { side: 'ally', ...DOWN })], []],
])('morale with %s down', (_, combatants, hints) => {
  expect(hintsOf(combatants)).toEqual(hints);
});

test('what explodes as it dies is told in the round in which it does', () => {
  const text = 'It explodes when it dies. Each creature in a 5-foot emanation burns.';
  const magmin = aCard({ traits: [{ name: 'Death Burst', text }] });
  const dead = who('Magmin', { ...DOWN, rounds: { 1: { dmg: 9, heal: 0, r: false, c: false } } });
  const told = `Magmin is down. Death Burst: ${text}`;
  expect(hintsOf([dead, who('Imp')], { Magmin: magmin })).toContain(told);
  expect(hintsOf([{ ...dead, rounds: {} }, who('Imp')], { Magmin: magmin })).not.toContain(told);
});

test('the fearless fight on, and one of a group speaks for it', () => {
  const undead = aCard({ creatureType: 'Undead', recharge: ['Wail (Recharge 6)'] });
  const wraiths = ['Wraith 1', 'Wraith 2', 'Wraith 3', 'Wraith 4'];
  const combatants = wraiths.map((name, at) => who(name, at < 2 ? DOWN : {}));
  const cards = Object.fromEntries(wraiths.map((name) => [name, undead]));
  expect(hintsOf(combatants, cards)).toEqual([
    'Wraith: half are down, but they know no fear and fight on.',
    'Wraith 3: at the start of its turn, roll to recharge Wail (Recharge 6).',
  ]);
});

const ana = who('Ana', { side: 'party', ac: '18', hp: 12, maxHp: 28 });
const bo = who('Bo', { side: 'party', ac: '12' });
const likely = (card: CombatantInfo, more: Partial<Combatant> = {}) => {
  const one = who('Foe', more);
  const lines = likelyThisTurn(aFight(one, ana, bo), one, { Foe: card }, (_, text) =>
    textSpellRules(text),
  );
  return lines.map(({ text, target, after }) => `${text}${target?.name ?? ''}${after}`);
};

test.each([
  { said: 'Two Claw attacks and one Bite attack.', names: ['Claw', 'Bite'] },
  { said: 'Two attacks, each with Bite or Claw.', names: ['Bite', 'Claw'] },
  // Nobody does damage by howling.
  { said: 'One Bite attack and a use of Howl.', names: ['Bite'] },
])('the damage of "$said" stands with $names', ({ said, names }) => {
  const hit = 'Melee Attack Roll: +4, reach 5 ft. 7 (1d8 + 3) Piercing damage.';
  const [multi, ...others] = [
    action('Multiattack', said, 'ACTION'),
    action('Bite (Wolf Form Only)', hit, 'ACTION'),
    action('Claw', hit, 'ACTION'),
    action('Howl', 'Everybody hears it.', 'ACTION'),
  ];
  const card = aCard({ actions: [multi!, ...others] });
  const named = withNamedActions(card, multi!).map(({ name }) => name.replace(/ \(.*/, ''));
  expect(named).toEqual(['Multiattack', ...names]);
  expect(withNamedActions(card, others[0]!)).toEqual([others[0]]);
});

test('nobody is told to do what can no longer be done', () => {
  const howl = action('Howl (Recharge 6)', 'A Wisdom saving throw or 6d6 damage.', 'ACTION');
  const bite = action('Bite', 'Melee Attack Roll: +4. Hit: 1d8 piercing damage.', 'ACTION');
  const use = { key: 're:Howl', name: 'Howl', kind: 'recharge', max: 1, recharge: '6' } as const;
  const card = aCard({ actions: [howl, bite], limited: [use] });
  expect(likely(card)[0]).toMatch(/^Howl/);
  expect(likely(card, { used: { 're:Howl': 1 } }).join()).toMatch(
    /^Bite[^,]*, Bloodied[^,]*, [^,]*$/,
  );
  expect(likely(card, { conditions: [{ name: 'Paralyzed', rounds: 1 }] })).toEqual([
    'Foe is paralyzed: it can’t act.',
  ]);
  const unknown = who('Cy', { side: 'party', hp: 0, maxHp: 0 });
  const one = who('Foe');
  expect(likelyTarget(aFight(one, unknown, bo), one, {})?.name).toBe('Bo');
});

test('its own turn begins with none of its legendary actions', () => {
  const card = aCard({
    actions: [
      action('Disrupt Life', 'A Constitution saving throw: 31 (9d6) damage.', 'LEGENDARY_ACTION'),
      action('Touch', 'Melee Attack Roll: +12. Hit: 10 (3d6) cold damage.', 'ACTION'),
    ],
  });
  expect(likely(card).map((line) => line.split(' ')[0])).toEqual(['Touch']);
});

test('the strongest action goes to the bloodied one, then a bonus action', () => {
  const card = aCard({
    actions: [
      action('Scimitar', 'Melee Attack Roll: +4. Hit: 1d8 + 2 slashing damage.', 'ACTION'),
      action('Leadership', 'Allies add a d4 to their next attack roll.', 'BONUS_ACTION'),
      action('Multiattack', 'The foe makes two attacks.', 'ACTION'),
    ],
  });
  expect(likely(card)).toEqual([
    'Multiattack → Ana (AC 18, Bloodied, 12/28 HP).',
    'Scimitar → Ana (AC 18, Bloodied, 12/28 HP).',
    'Bonus action: Leadership → Ana.',
  ]);
  expect(likely(card, { hp: 0 })).toEqual([]);
  expect(likely({ ...card, actionGroups: { Multiattack: 'other' } })[0]).toContain('Scimitar');
});

test('spells need a slot, and a second concentration is not offered', () => {
  const hold = action(
    'Hold',
    'Level 2 · action · concentration, up to 1 minute. Wisdom saving throw or the target is Paralyzed.',
    'SPELL',
  );
  const card = aCard({ actions: [hold] });
  const jab = action('Jab', 'Hit: 1 piercing damage.', 'ACTION');
  const both = { ...card, actions: [hold, jab] };
  const { combat } = groupActions(both, (_, text) => textSpellRules(text));
  expect(combat.map((one) => one.action.name)).toEqual(['Jab', 'Hold']);
  const withSlots = { ...card, slots: { ...card.slots, max: NONE.with(1, 1) } };
  expect(likely(card)).toEqual([]);
  expect(likely(withSlots)).toEqual([
    'Hold → Ana (AC 18, Bloodied, 12/28 HP): level 2 slot, not concentrating now.',
  ]);
  expect(likely(withSlots, { conc: 'Bless' })).toEqual([]);
  expect(likely(withSlots, { cast: { round: 1, bonus: false, slot: true } })).toEqual([]);
});

test('what an action does is weighed by its dice, how often and how wide', () => {
  expect(['2d6 + 3', '1d4 − 2', 'none'].map(averageDamage)).toEqual([10, 0, 0]);
  const score = (text: string) => effectScore(action('', text, 'ACTION'));
  expect(score('It makes three attacks of 2d6 each.')).toBe(21);
  expect(score('A 20-foot-radius sphere: 8d6 fire.')).toBe(56);
});
