import { expect, test } from 'vitest';
import { extractJson } from './readJson';
import { parseStatBlock } from './readStatBlock';

test.each([
  ['in a fence, after a sentence', 'Here you are:\n```JSON\n{"a": [1, 2,],}\n```\nEnjoy {it}!'],
  ['between sentences', 'Sure. {"a": [1, 2]} Have fun.'],
  ['in a fence that was never closed', '```json\n{"a": [1, 2]}'],
])('finds the JSON %s', (_, reply) => {
  expect(extractJson(reply)).toEqual({ a: [1, 2] });
});

test.each([
  ['I would rather not.', 'words of its own'],
  ['} {', 'words of its own'],
  ['{"a": "cut o} ', 'cut off or broken'],
])('says why there is none in %s', (reply, why) => {
  expect(() => extractJson(reply)).toThrow(why);
});

test('a stat block reads whatever form its values have', () => {
  const { statblock, actions } = parseStatBlock(
    JSON.stringify({
      statblock: {
        str: 35,
        dex: 'high',
        con: 12.6,
        int: 0,
        wis: null,
        cha: '16 (+3)',
        ac: '15 (chain shirt, shield)',
        hp: 45,
        speed: { walk: '30 ft.', fly: '60 ft.' },
        cr: null,
        traits: [{ desc: 'Nameless.' }, ...Array(60).fill({ name: 'Amphibious', desc: 'Air.' })],
      },
      actions: [{ name: ' Bite ', kind: 'SPELL', desc: 'Snap.' }, { kind: 'REACTION' }, 'Claw'],
    }),
  );
  expect(statblock).toMatchObject({ str: 30, dex: 10, con: 13, int: 1, wis: 10, cha: 16 });
  expect(statblock).toMatchObject({ ac: '15 (chain shirt, shi', hp: '45', cr: '', size: '' });
  expect(statblock.speed).toBe('walk 30 ft., fly 60 ft.');
  expect(statblock.traits).toHaveLength(50);
  expect(actions).toEqual([{ name: 'Bite', kind: 'ACTION', description: 'Snap.' }]);
  expect(parseStatBlock('{}')).toMatchObject({ statblock: { str: 10 }, actions: [] });
});
