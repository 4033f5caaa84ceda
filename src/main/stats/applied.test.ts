import { srdMonstersByKey } from '@main/rulebooks/srdTables';
import { srdCopy } from '@main/rulebooks/srdView';
import { crStep, ratingFigures } from '@shared/stats/challengeRatings';
import type { CharSheet } from '@shared/stats/requests';
import { scaleToCr } from '@shared/stats/scaling';
import { readStatBlock } from '@shared/store/statBlock';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

const BITE = { name: 'Bite', kind: 'ACTION', description: '+5 to hit' } as const;

test('a new challenge rating changes the card and its abilities in one step', () => {
  const campaign = openTestCampaign();
  const statblock = { cr: '2', hp: '45', hitDice: '6d8 + 18' };
  const { id } = addCard(campaign, { attributes: { statblock }, abilities: [BITE] });
  campaign.scaleCr(id, '5');
  expect(campaign.log.state().undoLabel).toBe('Mira: challenge rating 2 → 5');
  expect(campaign.abilitiesOf(id)[0]!.description).toBe('+8 to hit');
  expect(campaign.entityRow(id).attributes.statblock).toMatchObject({ cr: '5', hp: '67' });
  expect(() => campaign.scaleCr(id, '31')).toThrow('Unknown challenge rating 31');
  campaign.log.undo();
  expect(campaign.abilitiesOf(id)[0]!.description).toBe('+5 to hit');
  expect(() => campaign.scaleCr(addCard(campaign).id, '5')).toThrow('Mira has no stat block yet');
});

test('no creature of the rules gets more than its new rating gives', () => {
  const most = (cr: string) => ratingFigures(cr)!;
  for (const { name, statblock, actions } of srdMonstersByKey().values()) {
    const abilities = actions.map(({ desc, ...a }) => ({ ...a, description: desc, macroText: '' }));
    for (const cr of ['1', '5', '20']) {
      if (crStep(cr)! <= crStep(statblock.cr)!) continue;
      const raised = scaleToCr({ statblock, abilities }, cr);
      const [hpBefore, hp] = [Number(statblock.hp), Number(raised.statblock.hp)];
      expect(hp, name).toBeLessThanOrEqual(Math.max(hpBefore, most(cr).hp));
      expect(hp, name).toBeGreaterThanOrEqual(hpBefore);
      for (const [at, ability] of raised.abilities.entries()) {
        const damage = damageOf(ability.description);
        const before = damageOf(abilities[at]!.description);
        expect(damage, name).toBeLessThanOrEqual(Math.max(before, most(cr).damage));
        expect(damage, name).toBeGreaterThanOrEqual(before);
      }
    }
  }
});

const damageOf = (text: string) =>
  [...text.matchAll(/(\d+) \(\d+d/g)].reduce((sum, [, average]) => sum + Number(average), 0);

test('a villain with a name takes the numbers of a creature, and only those', () => {
  const campaign = openTestCampaign();
  const attributes = { bio: 'Afraid of ladders', summary: 'The ferryman' };
  const { id } = addCard(campaign, { attributes, abilities: [BITE] });
  const wolf = srdCopy('srd-2024_wolf');
  campaign.copyNumbers(id, wolf);
  const { statblock } = wolf.attributes;
  expect(campaign.entityRow(id)).toMatchObject({
    name: 'Mira',
    attributes: { ...attributes, statblock },
  });
  expect(campaign.abilitiesOf(id)).toHaveLength(1 + wolf.abilities.length);
  expect(() => campaign.copyNumbers(id, wolf)).toThrow('Mira has a stat block already');
  campaign.log.undo();
  expect(campaign.entityRow(id).attributes).toEqual(attributes);
  expect(campaign.abilitiesOf(id)).toHaveLength(1);
});

test('a suggested stat block puts the old actions into History', () => {
  const campaign = openTestCampaign();
  const { id } = addCard(campaign, { abilities: [BITE, BITE] });
  campaign.applyStatBlock(id, readStatBlock({ ac: '12' })!, [{ ...BITE, name: 'Claw' }], 'A model');
  expect(campaign.abilitiesOf(id).map(({ name }) => name)).toEqual(['Claw']);
  expect(campaign.entityRow(id).attributes).toMatchObject({
    statblock: { ac: '12' },
    ai_filled: { statblock: 'A model' },
  });
  campaign.log.undo();
  expect(campaign.abilitiesOf(id)).toHaveLength(2);
});

const SHEET: CharSheet = {
  entityId: null,
  name: 'Ana',
  source: 'A model',
  statblock: null,
  actions: null,
  level: null,
  currentHp: null,
  spellSlots: null,
  fields: {},
  spellAbility: null,
  prepared: [],
  classes: null,
  saveNotes: null,
};

test('a read character sheet makes a card, and changes only what was kept of it', () => {
  const campaign = openTestCampaign();
  const spell = { name: 'Fire Bolt', kind: 'SPELL', description: 'Hot.' } as const;
  const id = campaign.applyCharSheet({
    ...SHEET,
    currentHp: 0,
    actions: [BITE, spell],
    prepared: ['fire bolt', 'Bite'],
    fields: { age: ' 40 ', source: 'nobody' },
    attrs: { xp: 300, colour: 'red' },
  });
  const [, fireBolt] = campaign.abilitiesOf(id);
  expect(campaign.entityRow(id)).toMatchObject({ type: 'PC', name: 'Ana' });
  expect(campaign.entityRow(id).attributes).toEqual({
    age: '40',
    current_hp: 0,
    xp: 300,
    prepared: [fireBolt!.id],
    ai_filled: { age: 'A model' },
  });

  campaign.applyCharSheet({ ...SHEET, entityId: id, level: '5' });
  expect(campaign.log.state().undoLabel).toBe('Filled Ana from a character sheet (AI)');
  expect(campaign.abilitiesOf(id)).toHaveLength(2);
  expect(campaign.entityRow(id).attributes).toMatchObject({ level: '5', prepared: [fireBolt!.id] });

  const tooProficient = { ...SHEET, entityId: id, level: '9', attrs: { prof_bonus: 45 } };
  expect(() => campaign.applyCharSheet(tooProficient)).toThrow(/prof_bonus/);
  expect(campaign.entityRow(id).attributes.level).toBe('5');
});

test('a level put right in a read sheet is that of the class, and moves the saves that were there', () => {
  const campaign = openTestCampaign();
  const attributes = { level: '4', statblock: { int: 16, saves: 'Int +5' } };
  const { id } = addCard(campaign, { type: 'PC', attributes });
  const classes = [{ name: 'Wizard', subclass: '', level: 4 }];
  campaign.applyCharSheet({ ...SHEET, entityId: id, classes, level: '5' });
  expect(campaign.entityRow(id).attributes).toMatchObject({
    classes: [{ name: 'Wizard', level: 5 }],
    statblock: { saves: 'Int +6' },
  });
});

test('suggestions fill only what is blank', () => {
  const campaign = openTestCampaign();
  const attributes = { bio: 'Her own words', voice: ' ' };
  const { id } = addCard(campaign, { attributes });
  const fields = { bio: 'Other words', voice: 'Soft ', flaws: '  ' };
  const wolf = srdCopy('srd-2024_wolf');
  expect(campaign.applyFill(id, fields, 'A model', wolf)).toEqual(['voice', 'statblock']);
  expect(campaign.entityRow(id).attributes).toMatchObject({ bio: 'Her own words', voice: 'Soft' });
  expect(campaign.abilitiesOf(id)).toHaveLength(wolf.abilities.length);

  const steps = campaign.log.recent(9).length;
  expect(campaign.applyFill(id, fields, 'A model', wolf)).toEqual([]);
  expect(campaign.log.recent(9)).toHaveLength(steps);
});
