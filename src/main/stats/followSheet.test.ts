import { srdAttacks, srdCopy } from '@main/rulebooks/srdView';
import type { NewAbility } from '@shared/cards/abilities';
import type { Attributes } from '@shared/cards/cards';
import { attackNumbers } from '@shared/stats/attackNumbers';
import { type AttackSpec, abilityFromAttack, spellOf, weaponAttack } from '@shared/stats/attacks';
import { followSheet } from '@shared/stats/followSheet';
import type { AbilityKey } from '@shared/store/statBlock';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

const { weapons, spells } = srdAttacks();

/** As the dialog adds it to a card with these attributes. */
function spell(attributes: Attributes, name: string, casts?: AbilityKey): NewAbility {
  const numbers = attackNumbers({ type: 'PC', attributes });
  const entry = spells.find((spell) => spell.name === name)!;
  return abilityFromAttack(spellOf(entry, { ...numbers, casts: casts ?? numbers.casts }));
}

function weapon(attributes: Attributes, name: string, magic = 0): NewAbility {
  const { block, proficiency } = attackNumbers({ type: 'PC', attributes });
  const entry = weapons.find((weapon) => weapon.name === name)!;
  return abilityFromAttack(weaponAttack(entry, block, proficiency, { proficient: true, magic }));
}

const OWN: AttackSpec = {
  name: 'Tail {swipe}',
  kind: 'ACTION',
  toHit: 6,
  attackType: 'Melee',
  reach: 'reach 10 ft.',
  save: null,
  damage: [
    { dice: '1d8', bonus: 3, type: 'Slashing' },
    { dice: '1d4', bonus: 0, type: 'Fire' },
  ],
  note: 'It hums. Loudly.',
};

const WIZARD = {
  level: '5',
  classes: [{ name: 'Wizard', subclass: '', level: 5 }],
  statblock: { int: 18, str: 16, dex: 14 },
};

test('Intelligence 20 in one step: every spell and macro says so, but for what was changed by hand', () => {
  const campaign = openTestCampaign();
  const fireBolt = spell(WIZARD, 'Fire Bolt');
  const changed = { ...fireBolt, description: `${fireBolt.description} Blue flames.` };
  const ownMacro = { ...fireBolt, macroText: '/roll 1d20+7' };
  const abilities = [
    fireBolt,
    spell(WIZARD, 'Fireball'),
    weapon(WIZARD, 'Longsword'),
    changed,
    ownMacro,
    { ...fireBolt, name: 'Blue bolt' },
  ];
  const { id } = addCard(campaign, { type: 'PC', attributes: WIZARD, abilities });
  const before = campaign.abilitiesOf(id);

  const statblock = { ...WIZARD.statblock, int: 20 };
  campaign.updateEntity(id, { attributes: { statblock } });
  const clever = { ...WIZARD, statblock };
  const now = campaign.abilitiesOf(id);
  expect(now[0]).toMatchObject(spell(clever, 'Fire Bolt'));
  expect(now[0]!.description).toContain('Attack Roll: +8');
  expect(now[1]!.macroText).toContain('{{save=DC 16 Dex}}');
  expect([now[2], now[3]]).toEqual([before[2], before[3]]);
  expect(now[4]).toMatchObject({ description: now[0]!.description, macroText: '/roll 1d20+7' });
  expect(now[5]).toMatchObject({ name: 'Blue bolt', description: now[0]!.description });
  campaign.log.undo();
  expect(campaign.abilitiesOf(id)).toEqual(before);
});

const after = (attributes: Attributes, patch: Attributes, ability: NewAbility): string => {
  const { name, description = '', macroText = '' } = ability;
  const [card, next] = [attributes, { ...attributes, ...patch }].map(
    (attributes) => ({ type: 'PC', attributes }) as const,
  );
  const abilities = [{ id: '', name, description, macroText }];
  const [moved] = followSheet(() => abilities, card!, next!, srdAttacks);
  return moved ? `${moved.description} ${moved.macroText}` : 'as it was';
};
const block = (scores: object) => ({ statblock: { ...WIZARD.statblock, ...scores } });
const CLERIC_TOO = {
  ...WIZARD,
  ...block({ wis: 16 }),
  classes: [...WIZARD.classes, { name: 'Cleric', subclass: '', level: 1 }],
};
const own = (fields: Partial<AttackSpec>) => abilityFromAttack({ ...OWN, ...fields });

test.each<[string, Attributes, Attributes, NewAbility, string]>([
  ['dice of a cantrip', WIZARD, { level: '11' }, spell(WIZARD, 'Fire Bolt'), '(3d10) Fire'],
  ['a bonus of items', WIZARD, { spell_bonus: 1 }, spell(WIZARD, 'Fireball'), 'DC 16'],
  ['healing', WIZARD, block({ int: 20 }), spell(WIZARD, 'Cure Wounds'), '(2d8 + 5) Hit Points'],
  ['another ability', WIZARD, { spell_ability: 'wis' }, spell(WIZARD, 'Fireball'), 'DC 11'],
  [
    "a cleric's spell, now that the wizard's are added",
    { ...CLERIC_TOO, spell_ability: 'wis' },
    { spell_ability: 'int' },
    spell(CLERIC_TOO, 'Guiding Bolt', 'wis'),
    'as it was',
  ],
  ['a proficiency bonus', WIZARD, { prof_bonus: 4 }, weapon(WIZARD, 'Longsword', 1), '+8, reach'],
  ['a nimble hand', WIZARD, block({ dex: 18 }), weapon(WIZARD, 'Rapier'), '+7, reach 5 ft. Hit: 8'],
  [
    'an attack of their own',
    WIZARD,
    block({ str: 18 }),
    own({}),
    '+7, reach 10 ft. Hit: 8 (1d8 + 4) Slashing damage plus 2 (1d4) Fire damage. It hums. Loudly. &{template:default} {{name=Tail swipe}} {{attack=[[1d20+7]]}} {{damage=[[1d8+4]] slashing}}',
  ],
  [
    'one with a saving throw',
    WIZARD,
    { prof_bonus: 4 },
    own({ toHit: null, save: { dc: 14, ability: 'Dexterity' }, reach: '15-foot Cone' }),
    'Dexterity Saving Throw: DC 15, 15-foot Cone. Failure: 7 (1d8 + 3) Slashing',
  ],
  [
    'numbers that the sheet never gave',
    WIZARD,
    block({ str: 18 }),
    own({ toHit: 12 }),
    'as it was',
  ],
  ['what has nothing to do with it', WIZARD, { xp: 900 }, spell(WIZARD, 'Fireball'), 'as it was'],
])('%s', (_, attributes, patch, ability, expected) => {
  expect(after(attributes, patch, ability)).toContain(expected);
});

test('a spell from a feat keeps its own ability, and a melee one its old words until it moves', () => {
  const initiate = { ...WIZARD, spell_ability: 'int', statblock: { ...WIZARD.statblock, wis: 16 } };
  const guidance = spell(initiate, 'Sacred Flame', 'wis');
  expect(after(initiate, { level: '9' }, guidance)).toContain('DC 15');

  const now = spell(WIZARD, 'Spiritual Weapon');
  const once = {
    ...now,
    description: now
      .description!.replace('Melee spell', 'Ranged spell')
      .replace('8 (1d8 + 4)', '4 (1d8)'),
    macroText: now.macroText!.replace('1d8+4', '1d8'),
  };
  const moved = after(WIZARD, block({ int: 20 }), once);
  expect(moved).toContain('Melee spell Attack Roll: +8. Hit: 9 (1d8 + 5) Force damage');
  expect(moved).toContain('[[1d8+5]]');
});

test('a text that is changed by hand takes its macro along, but none that was written by hand', () => {
  const campaign = openTestCampaign();
  const sword = weapon(WIZARD, 'Longsword');
  const abilities = [sword, { ...sword, macroText: '/roll 1d20+6' }];
  const { id: cardId } = addCard(campaign, { type: 'PC', attributes: WIZARD, abilities });
  for (const { id, description } of campaign.abilitiesOf(cardId)) {
    campaign.updateAbility(id, { description: description.replace('+6', '+9') });
  }
  const [first, own] = campaign.abilitiesOf(cardId);
  expect(first!.macroText).toContain('{{attack=[[1d20+9]]}} {{damage=[[1d8+3]] slashing}}');
  expect(own!.macroText).toBe('/roll 1d20+6');
});

test("a creature's bite follows its strength", () => {
  const { attributes, abilities } = srdCopy('srd-2024_wolf');
  const statblock = { ...Object(attributes.statblock), str: 18 };
  const text = after(attributes, { statblock }, abilities.find(({ name }) => name === 'Bite')!);
  expect(text).toContain('Roll: +6, reach 5 ft. Hit: 7 (1d6 + 4) Piercing damage. A Medium');
});
