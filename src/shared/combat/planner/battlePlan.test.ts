import { expect, test } from 'vitest';
import { battlePlan, canCast, type PlanFoe, type PlanPc, type PlanPower } from './battlePlan';
import { spellRoles } from './spellRoles';

const NONE = Array<number>(9).fill(0);
const aPower = (name: string, level: number | null, save = ''): PlanPower => ({
  name,
  level,
  roles: spellRoles(name, ''),
  save,
  text: `${name} does this.`,
});
const aPc = (name: string, more: Partial<PlanPc> = {}): PlanPc => ({
  name,
  ac: 16,
  hp: 20,
  maxHp: 20,
  down: false,
  concentrating: false,
  slotsLeft: NONE.with(2, 1),
  powers: [],
  ...more,
});
const aFoe = (name: string, count: number, more: Partial<PlanFoe> = {}): PlanFoe => ({
  name,
  count,
  int: 10,
  cr: '1',
  ranged: false,
  flies: false,
  legendaryResist: false,
  leader: false,
  caster: false,
  saves: { str: 0, dex: 0, con: 0, int: 0, wis: 0, cha: 0 },
  ...more,
});
const tipsOf = (pcs: PlanPc[], foes: PlanFoe[]) =>
  battlePlan(pcs, foes).tips.map(({ kind, text }) => `${kind}: ${text}`);

test.each<[string, string, string[]]>([
  ['Fireball', '', ['area']],
  [' WEB ', '', ['zone']],
  ['Frost Breath', 'Each creature in a 15-foot Cone makes a Constitution Saving Throw.', ['area']],
  ['Gaze', 'Wisdom Saving Throw or the target is Stunned.', ['disable']],
  ['Salve', 'The target regains a number of Hit Points.', ['heal']],
  ['Jab', 'It hits.', []],
  ['Touch', 'It can’t regain hit points.', []],
  ['Haste', 'A willing creature has Advantage on one saving throw. Then it is Incapacitated.', []],
])('%s is good for what its name or text says', (name, text, roles) => {
  expect(spellRoles(name, text)).toEqual(roles);
});

test('what protects friends in an area, or has one target, hits no groups', () => {
  const text = 'A 30-foot emanation gives Resistance to necrotic damage.';
  const roles = [
    { friends: true, targets: null },
    { friends: false, targets: 1 },
    { friends: false, targets: null },
  ].map((rules) => spellRoles('Aura', text, rules));
  expect(roles).toEqual([[], [], ['area']]);
});

test('a spell counts while a slot is left for it', () => {
  expect([0, null, 3, 4].map((level) => canCast(level, NONE.with(2, 1)))).toEqual([
    true,
    true,
    true,
    false,
  ]);
  const ana = aPc('Ana', { powers: [aPower('Fireball', 3)] });
  expect(battlePlan([ana], [aFoe('Wolf', 3, { int: 3 })])).toMatchObject({
    party: [{ role: 'area', text: 'Ana (Fireball)' }],
    targets: [{ name: 'Ana', why: ['area spells left'] }],
    tips: [
      { kind: 'do', text: expect.stringMatching(/^Spread the foes out:.* catch all 3 at once/) },
      { kind: 'watch', text: expect.stringMatching(/^Wolf are not clever: they bunch up/) },
    ],
    glossary: { Fireball: 'Fireball does this.' },
  });
  expect(tipsOf([{ ...ana, slotsLeft: NONE }], [aFoe('Wolf', 3)])).toEqual([
    'watch: The party’s area spells are spent (Fireball): foes can close ranks and gang up now.',
  ]);
});

test('the leader is protected from the save it is worst at', () => {
  const caster = aPc('Ana', {
    powers: [aPower('Hold Person', 2, 'Wisdom'), aPower('Polymorph', 3, 'Constitution')],
  });
  const boss = aFoe('Vex', 1, {
    leader: true,
    saves: { str: 0, dex: 0, con: -1, int: 0, wis: 2, cha: 0 },
  });
  const [protect] = tipsOf([caster], [aFoe('Ogre', 1, { cr: '2' }), boss]);
  expect(protect).toMatch(
    /^do: Protect Vex: .* Its weakest of those saves: Constitution \(-1\)\.$/,
  );
});

test('whoever concentrates, is easy to hit and hurt is the first target; nobody who is down', () => {
  const plan = battlePlan(
    [
      aPc('Ana', { powers: [aPower('Heal', 6)] }),
      aPc('Bo', { ac: 12, hp: 9, concentrating: true }),
      aPc('Cy', { ac: 10, hp: 0, down: true }),
    ],
    [],
  );
  expect(plan.targets).toEqual([
    {
      name: 'Bo',
      why: [
        'concentrating on a spell (a hit forces a Constitution save)',
        'easy to hit (AC 12)',
        'hurt (9/20 HP)',
      ],
    },
  ]);
  expect(plan.tips.map(({ kind }) => kind)).toEqual(['watch', 'avoid']);
});
