import { SessionPatch } from '@shared/sessions/logRequests';
import { summaryText } from '@shared/sessions/summary';
import { openTestCampaign } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { draftPlayerRecap } from './playerRecap';
import { recapSources } from './recapSources';
import { summaryDraft } from './sessionFacts';

test('an evening in short sentences, from its log and the sheet it played', () => {
  const campaign = openTestCampaign();
  const place = (name: string, summary = '') =>
    addCard(campaign, { type: 'LOCATION', name, attributes: { summary } });
  const [oakvale, road] = [place('Oakvale', 'A quiet village.'), place('North road')];
  const mira = addCard(campaign, {
    name: 'Mira',
    attributes: { summary: 'Oakvale’s ferryman. Lies.' },
  });
  const ambush = addCard(campaign, { type: 'ENCOUNTER', name: 'Goblin ambush' });
  link(campaign, ambush, road, 'LOCATED_AT');
  campaign.log.run('Placed the party', (write) => {
    write.insert('map', { id: 'map', name: 'The coast', image_path: 'maps/coast.png' });
    const stop = { map_id: 'map', x: 0, y: 0, arrived: true, created_at: '2027-01-01' };
    write.insert('party_position', { ...stop, id: 'stop', at_min: 0, location_id: oakvale.id });
  });
  const sheet = campaign.createPrep(7);
  const { id } = campaign.startSession({ prepNumber: 7 });
  const told = () => summaryDraft(campaign, id);
  expect(told()).toBe('The party continues their adventures in Oakvale, a quiet village.');

  campaign.addLog({ kind: 'meeting', text: '', entityId: mira.id });
  campaign.addLog({ kind: 'travel', text: 'Onwards', entityId: road.id });
  campaign.addLog({ kind: 'note', text: '**Nobody** paid' });
  campaign.addLog({ kind: 'fight', text: 'A brawl\nwith chairs' });
  const tick = (kind: 'npc' | 'scene' | 'discovery', fields: object) =>
    campaign.setPrepDone(campaign.addPrepItem(sheet, kind, fields), true);
  tick('npc', { title: 'The stranger' });
  tick('npc', {});
  tick('discovery', { body: 'The bell is a lid. It opens.' });
  tick('scene', { entityId: ambush.id });
  tick('scene', { title: 'The toll', locationId: road.id });
  // Learnt from a card, and on their way when the evening ended.
  const secret = link(campaign, mira, oakvale);
  campaign.updateRelationship(secret, { isSecret: true, description: 'Mira rows by night.' });
  campaign.setStringKnown(secret, true);
  campaign.moveParty({ mapId: 'map', x: 9, y: 9, minutes: 60 });
  campaign.log.run('Named the goal', (write) => {
    const [stop] = campaign.rows('party_position', 'NOT arrived');
    write.update('log_entry', stop!.log_id!, { entity_id: oakvale.id });
  });
  campaign.setDmNotes({ text: 'Pell lied.' });
  expect(told().split(/(?<=\.) |\n\n/)).toEqual([
    'The party continues their adventures in Oakvale, a quiet village.',
    'They travelled to North road.',
    'They set out for Oakvale, a quiet village.',
    'They met Mira, Oakvale’s ferryman and The stranger.',
    'They learned the bell is a lid; it opens and Mira rows by night.',
    'They went through The toll at North road.',
    'They fought A brawl and Goblin ambush at North road.',
    'Nobody paid.',
    'Pell lied.',
  ]);
});

test('a sheet that is played on two evenings tells each what came out on it', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  const evening = (...secrets: string[]) => {
    const { id } = campaign.startSession({ prepNumber: 1 });
    for (const body of secrets) {
      campaign.setPrepDone(campaign.addPrepItem(sheet, 'discovery', { body }), true);
    }
    campaign.endSession(id);
    return id;
  };
  const [first, second] = [evening('The bell is a lid.'), evening('Pell rows.')];
  expect(summaryDraft(campaign, first)).toBe('They learned the bell is a lid.');
  expect(summaryDraft(campaign, second)).toBe('They learned pell rows.');
});

test.each([
  ['Collects. Brings her own stool.', 'Wren'],
  ['The ferry is gone; the queue is not.', 'Wren'],
  ['It’s a trap.', 'Wren'],
  ['A bell was here.', 'Wren'],
  ['Dreams of the sea.', 'Wren'],
  ['Keeper of the light; knows the bell.', 'Wren, keeper of the light'],
  ['A clerk who was drowned.', 'Wren, a clerk who was drowned'],
])('of the summary "%s" a recap takes what can follow a name', (about, told) => {
  const nothing = { start: null, places: [], goal: null, clues: [], scenes: [], fights: [] };
  const facts = { ...nothing, npcs: [{ name: 'Wren', about }], events: [], notes: '' };
  expect(summaryText(facts)).toBe(`They met ${told}.`);
});

test('the players’ recap names only those whose name the party knows', () => {
  const campaign = openTestCampaign();
  const bryn = addCard(campaign, { name: 'Bryn' });
  addCard(campaign, { name: 'Bryn Pell' });
  const { id } = campaign.startSession();
  campaign.addLog({ kind: 'meeting', text: 'Party met Bryn', entityId: bryn.id });
  campaign.addLog({ kind: 'fight', text: 'Bryn Pell and 2 wolves' });
  campaign.addLog({ kind: 'rest', text: '' });
  campaign.saveEvent(
    anEvent({ id: 'a', start: 550, title: 'Tithe', notes: 'A trap', known: true }),
  );
  campaign.saveEvent(anEvent({ id: 'b', start: 560, title: 'The cult meets' }));
  campaign.shiftClock(30);
  const told = () =>
    draftPlayerRecap(campaign, id)
      .split('\n')
      .slice(1) // the date, once
      .map((line) => line.replace(/^.*\d\d:\d\d: /, ''));
  expect(told()).toEqual([
    'The party met a stranger.',
    'A fight: a stranger and 2 wolves',
    'The party rested.',
    'Time passed: 30 min',
    'Tithe',
  ]);
  campaign.setPartyKnows(bryn.id, 'name', true);
  expect(told()[0]).toBe('The party met Bryn.');
});

test('what a recap begins with can always be kept', () => {
  const campaign = openTestCampaign();
  const { id } = campaign.startSession();
  for (let at = 0; at < 3; at++) campaign.addLogNote(id, null, 'The lamp went out. '.repeat(1_000));
  const drafts = { recap: summaryDraft(campaign, id), playerRecap: draftPlayerRecap(campaign, id) };
  expect(SessionPatch.safeParse(drafts).error).toBeUndefined();
});

test('what a recap is written from: all for the game master, for the players only what the party knows', () => {
  const campaign = openTestCampaign();
  const bryn = addCard(campaign, { name: 'Bryn Marsh' });
  addCard(campaign, { type: 'PC', name: 'Kesh Orrun' });
  const { id } = campaign.startSession();
  campaign.addLog({ kind: 'meeting', text: '', entityId: bryn.id });
  for (const text of [
    'Bryn lied. Old Marsh laughed',
    'Kesh hit the Captain Bryn, and Tolly Marsh',
  ]) {
    campaign.addLog({ kind: 'note', text });
  }
  campaign.updateSession(id, { playerRecap: 'We met Bryn.', recap: 'Bryn Marsh again.' });
  campaign.setDmNotes({ text: 'Bryn is the thief.' });

  const forPlayers = recapSources(campaign, id, true);
  expect(JSON.stringify(forPlayers)).not.toMatch(/Bryn|Marsh/);
  expect(forPlayers.log).toContain(': A stranger lied. A stranger laughed\n');
  expect(forPlayers.log).toContain(': Kesh hit a stranger, and a stranger');
  const { log, notes, current, facts } = recapSources(campaign, id, false);
  expect(log).toContain('(meeting): Bryn Marsh');
  expect([notes, current]).toEqual(['Bryn is the thief.', 'Bryn Marsh again.']);
  expect(facts).toContain('People they met:\n- Bryn Marsh');
});
