import type { PartyMember } from '@shared/desk/deskView';
import { expect, test } from 'vitest';
import { extrasOf } from './extras';
import { kind } from './party.window';
import { PARTY_SHOW, SHOW_EVERYTHING } from './partyFields';
import { fittingName, partyName } from './partyNames';
import { movePc, type PartyOrder, sortParty } from './partyOrder';

const party = [
  { id: 'a', name: 'Tamsin', nickname: 'Zip', ac: '14' },
  { id: 'b', name: 'brannoch', nickname: '', ac: '' },
  { id: 'c', name: 'Kesh', nickname: '', ac: '12' },
] as PartyMember[];
const ids = (order: Partial<PartyOrder>) =>
  sortParty(party, { ...(kind.readFields({}) as unknown as PartyOrder), ...order })
    .map(({ id }) => id)
    .join('');

test('the party stands as sorted or as arranged, newcomers last', () => {
  expect(ids({})).toBe('abc');
  expect(ids({ partyOrder: ['c', 'gone'] })).toBe('cab');
  expect(ids({ partySort: { by: 'name', desc: false } })).toBe('bca');
  expect(ids({ partySort: { by: 'name', desc: true }, partyName: 'nick' })).toBe('acb');
  expect(ids({ partySort: { by: 'ac', desc: false } })).toBe('bca');
  expect(ids({ partySort: { by: 'ac', desc: true } })).toBe('acb');
});

test('a row dropped on another takes its place, from above and from below', () => {
  expect(movePc(party, 'c', 'a').partyOrder).toEqual(['c', 'a', 'b']);
  expect(movePc(party, 'a', 'c').partyOrder).toEqual(['b', 'c', 'a']);
});

test('a character goes by the name, the nickname or both, as far as there is room', () => {
  const ashara = { name: 'Ashara Vell', nickname: 'Ash' };
  expect([partyName(ashara), partyName(ashara, 'nick'), partyName(ashara, 'both')]).toEqual([
    'Ashara Vell',
    'Ash',
    'Ashara Vell (Ash)',
  ]);
  expect(partyName({ ...ashara, nickname: '' }, 'nick')).toBe('Ashara Vell');
  expect(fittingName('Maximiliana Featherstonehaugh')).toEqual({
    full: 'Maximiliana Featherstoneh…',
    short: 'Maximiliana',
  });
  expect(fittingName('Wilhelmine-Friederike').short).toBe('Wilhelmine-F…');
});

test('the small line tells what there is, and nothing about what there isn’t', () => {
  const plain = {
    summary: '',
    size: '',
    resistances: '',
    languages: '',
    senses: '',
    slots: '',
    hitDice: '',
    xp: 0,
    level: 0,
    exhaustion: 0,
    inspiration: false,
    saves: [],
    story: [],
    passiveInsight: null,
    passiveInvestigation: null,
    spellDc: null,
  } as unknown as PartyMember;
  const line = (member: Partial<PartyMember>, show = PARTY_SHOW) =>
    extrasOf({ ...plain, ...member }, show).map(({ text }) => text);
  expect(line({}, SHOW_EVERYTHING)).toEqual([]);
  expect(
    line({ inspiration: true, exhaustion: 1, xp: 23_000, level: 6, senses: 'Blindsight' }),
  ).toEqual(['★', 'Exh 1', 'XP 23,000: level 7']);
  const wizard = {
    senses: 'Darkvision 60 ft.',
    spellDc: 15,
    passiveInsight: 9,
    resistances: 'resists fire',
    saves: [{ name: 'WIS', bonus: -1, prof: true }],
  };
  expect(line(wizard, SHOW_EVERYTHING)).toEqual([
    'resists fire',
    'Ins 9',
    'Saves',
    'DC 15',
    'DV 60',
  ]);
  const [, , saves] = extrasOf({ ...plain, ...wizard }, SHOW_EVERYTHING);
  expect(saves!.tip).toMatch(/^WIS −1\*\n\nSaving throws/);
});
