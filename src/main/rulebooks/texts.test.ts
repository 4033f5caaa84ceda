import { spellsIn } from '@shared/combat/fight/creatureTexts';
import { expect, test } from 'vitest';
import { readDataFile } from './dataFile';
import { srdItems, srdMonsters, srdSpells } from './srdTables';

test('every spell, item, trait and action says what it does', () => {
  const silent = [...srdSpells(), ...srdItems()]
    .filter(({ desc }) => !desc)
    .map(({ name }) => name);
  for (const { name, statblock, actions } of srdMonsters()) {
    const told = [...statblock.traits, ...actions];
    silent.push(...told.filter(({ desc }) => !desc).map((one) => `${name}: ${one.name}`));
  }
  expect(silent).toEqual([]);
  for (const { name, trigger, time } of srdSpells()) {
    expect(trigger !== '', name).toBe(time === 'reaction');
  }
});

test('texts name only entries that exist, and every text belongs to one', () => {
  const spells = new Set(srdSpells().map(({ name }) => name));
  const creatures = new Map(srdMonsters().map((monster) => [monster.key, monster]));
  const unknown = [...creatures.values()].flatMap(({ name, actions }) =>
    actions.flatMap((action) =>
      spellsIn({ name: action.name, text: action.desc })
        .filter((spell) => !spells.has(spell.name))
        .map((spell) => `${name}: ${spell.name}`),
    ),
  );
  expect(unknown).toEqual([]);

  interface OwnTexts {
    key: string;
    traits?: Record<string, string>;
    actions?: Record<string, string>;
  }
  const lost = readDataFile<OwnTexts[]>('texts/creatures.json').flatMap(
    ({ key, traits, actions }) => {
      const creature = creatures.get(key);
      const names = [...(creature?.statblock.traits ?? []), ...(creature?.actions ?? [])].map(
        ({ name }) => name,
      );
      return Object.keys({ ...traits, ...actions }).filter((name) => !names.includes(name));
    },
  );
  expect(lost).toEqual([]);
  const keys = readDataFile<{ keys: string[] }[]>('texts/items.json').flatMap((text) => text.keys);
  expect([...keys].sort()).toEqual(
    srdItems()
      .map(({ key }) => key)
      .sort(),
  );
});
