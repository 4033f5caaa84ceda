import { blockInitiative, initiativeOf } from '@shared/stats/initiative';
import {
  abilityModifier,
  crToNumber,
  proficiencyBonus,
  readStatBlock,
  StatBlock,
} from '@shared/store/statBlock';
import { openTestCampaign } from '@tests/campaign';
import { expect, test } from 'vitest';
import { srdItems, srdMonsters, srdSpells, srdWeapons } from './srdTables';
import { allSrdMonsters, monsterView, searchSrd, srdCopy } from './srdView';

test('the rules are all there, each entry once', () => {
  expect(srdWeapons()).toHaveLength(38);
  expect(srdMonsters()).toHaveLength(331);
  expect(srdItems().filter(({ magic }) => magic)).toHaveLength(781);
  const levels = Array.from({ length: 10 }, (_, level) => level);
  expect(
    levels.map((level) => srdSpells().filter((spell) => spell.level === level).length),
  ).toEqual([27, 57, 57, 42, 34, 38, 31, 20, 17, 16]);
  for (const table of [srdWeapons(), srdSpells(), srdMonsters(), srdItems()]) {
    expect(new Set(table.map(({ key }) => key)).size).toBe(table.length);
    expect(new Set(table.map(({ name }) => name.toLowerCase())).size).toBe(table.length);
  }
  for (const item of srdItems()) expect(item.magic).toBe(item.rarity !== '');
  for (const { statblock } of srdMonsters()) expect(StatBlock.parse(statblock)).toEqual(statblock);
});

test.each([
  { query: 'dragon', found: 45 },
  { query: ' Red Dragon ', found: 4 },
  { query: 'dragon red', found: 0 },
  { query: 'Grey Ooze', found: 1 },
  { query: 'thug', found: 1 },
  { query: '', crMin: 1 / 8, crMax: 1 / 4, found: 51 },
])('a search among creatures: %o', ({ found, ...filters }) => {
  const answer = searchSrd({ kind: 'both', ...filters });
  expect(answer.totalMonsters).toBe(found);
  expect(answer.monsters).toHaveLength(Math.min(found, 60));
  if (filters.crMin) expect(answer.totalItems).toBe(0);
});

test('creatures are as quick as the rules say, and stay so on their cards', () => {
  const moreThanDexterity = srdMonsters().flatMap(({ name, statblock }) => {
    const more = Number(blockInitiative(statblock)) - abilityModifier(statblock.dex);
    return more ? [[name, more / proficiencyBonus(crToNumber(statblock.cr) ?? 0)] as const] : [];
  });
  expect(moreThanDexterity).toHaveLength(110);
  // Proficiency once or twice, but for one of them.
  const others = moreThanDexterity.filter(([, times]) => times !== 1 && times !== 2);
  expect(others).toEqual([['Archmage', 5 / 4]]);
  const { attributes } = srdCopy('srd-2024_lich');
  expect(initiativeOf(attributes, readStatBlock(attributes.statblock)!)).toBe('+17');
});

test("an attack's text and script are made from its figures", () => {
  const rend = monsterView('srd-2024_adult-red-dragon')!.actions.find(
    ({ name }) => name === 'Rend',
  )!;
  expect(rend.desc).toBe(
    'Melee Attack Roll: +14, reach 10 ft. Hit: 13 (1d10 + 8) Slashing damage plus 5 (2d4) Fire damage.',
  );
  const macros = srdCopy('srd-2024_adult-red-dragon').abilities.map(({ macroText }) => macroText);
  expect(macros.find((macro) => macro!.includes('{{name=Rend}}'))).toContain(
    '{{attack=[[1d20+14]]}} {{damage=[[1d10+8]] slashing}} {{damage 2=[[2d4]] fire}}',
  );
});

test('a copy is a card of its own, made in one step', () => {
  const campaign = openTestCampaign();
  const ghoul = srdCopy('srd-2024_ghoul');
  const board = { boardId: campaign.globalBoard().id, position: { x: 0, y: 0 } };
  const card = campaign.createEntity({ ...ghoul, ...board, label: 'Added Ghoul from the rules' });
  expect(card.attributes.source).toEqual({
    name: 'SRD 5.2',
    key: 'srd-2024_ghoul',
    license: 'CC-BY-4.0',
  });
  expect(campaign.abilitiesOf(card.id).map(({ name }) => name)).toEqual([
    'Multiattack',
    'Bite',
    'Claw',
  ]);
  expect(() => srdCopy('srd-2024_nothing')).toThrow('The rules have no entry srd-2024_nothing');
  expect(srdCopy('srd-2024_belt-of-dwarvenkind').attributes.summary).toBe(
    'Rare · Wondrous Item · requires attunement',
  );
  expect(allSrdMonsters().find(({ name }) => name === 'Bat')).toMatchObject({
    moves: ['fly'],
    crNum: 0,
    legendary: false,
  });
});
