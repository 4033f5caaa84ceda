import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { rectangle } from '@tests/outlines';
import { expect, test } from 'vitest';

/** The party is in Quillmouth, where Tamsin and Oda share a secret that two prep sheets know. */
function evening() {
  const campaign = openTestCampaign();
  campaign.log.run('Drew a map', (write) => {
    write.insert('map', { id: 'map', name: 'The coast', image_path: 'a.png', width: 300 });
  });
  const polygon = rectangle(0, 0, 90, 90);
  const regionId = campaign.createRegion({ mapId: 'map', newName: 'Quillmouth', polygon });
  const town = campaign.regionRow(regionId).location_id;
  const attributes = { location: 'Quillmouth' };
  const tamsin = addCard(campaign, { name: 'Tamsin', attributes }).id;
  const oda = addCard(campaign, { name: 'Oda', attributes }).id;
  const secretId = campaign.saveSecret({
    id: null,
    kind: 'secret',
    text: 'The oil ledger lies under the floor.',
    connections: [
      { sourceId: tamsin, targetId: oda, type: 'KNOWS' },
      { sourceId: oda, targetId: tamsin, type: 'FEARS' },
    ],
  });
  const lines = [1, 2].map((number) => {
    const line = campaign.addPrepItem(campaign.createPrep(number), 'discovery');
    campaign.updatePrepItem(line, { secretId });
    return line;
  });
  const { id: session } = campaign.startSession({ prepNumber: 1 });
  campaign.moveParty({ mapId: 'map', x: 50, y: 50, minutes: 0 });
  const links = campaign.secretView(secretId)!.connections.map(({ id }) => id);
  return { campaign, town, tamsin, oda, links, lines, session };
}
const logged = (campaign: Campaign, session: string) =>
  campaign
    .logRows(session)
    .filter(({ kind, status }) => kind !== 'session' && status === 'active')
    .map(({ kind, text }) => [kind, text]);

test('whom the party met is the same on card, live table and players’ view, and logged once', () => {
  const { campaign, town, tamsin, session } = evening();
  const told = () => ({
    card: campaign.sheet(tamsin).partyKnows.met,
    live: campaign.liveWhere().people.find(({ id }) => id === tamsin)!.met,
    players: campaign.playersView().people.some(({ id }) => id === tamsin),
  });
  const nowhere = { card: false, live: false, players: false };
  const everywhere = { card: true, live: true, players: true };
  expect(told()).toEqual(nowhere);
  expect(campaign.sheet(town).partyKnows.met).toBe(true);

  const { id: line } = campaign.addLog({ kind: 'meeting', text: '', entityId: tamsin });
  expect(told()).toEqual(everywhere);
  campaign.setPartyKnows(tamsin, 'name', true);
  campaign.setPartyKnows(tamsin, 'met', true);
  expect(logged(campaign, session)).toEqual([['meeting', '']]);

  campaign.setLogStatus(line, 'defunct');
  expect(told()).toEqual({ ...nowhere, players: true });
  campaign.setLogStatus(line, 'active');
  campaign.setPartyKnows(tamsin, 'name', false);
  campaign.setPartyKnows(tamsin, 'met', false);
  expect(told()).toEqual(nowhere);
  expect(logged(campaign, session)).toEqual([['meeting', '']]);
  campaign.setPartyKnows(tamsin, 'met', true);
  expect(logged(campaign, session)).toEqual([['meeting', '']]);
});

test('a place that is unticked is one they never saw, until they come back', () => {
  const { campaign, town } = evening();
  campaign.shiftClock(60);
  campaign.setPartyKnows(town, 'met', false);
  expect(campaign.sheet(town).partyKnows.met).toBe(false);
  campaign.shiftClock(-30);
  campaign.moveParty({ mapId: 'map', x: 250, y: 50, minutes: 0 });
  campaign.moveParty({ mapId: 'map', x: 50, y: 50, minutes: 0 });
  expect(campaign.sheet(town).partyKnows.met).toBe(true);
});

test('a clue that a sheet ticked is unticked on its card, and on every sheet', () => {
  const campaign = openTestCampaign();
  const entityId = addCard(campaign, { type: 'CLUE', name: 'Wet page' }).id;
  const lines = [1, 2].map((number) =>
    campaign.addPrepItem(campaign.createPrep(number), 'discovery', { entityId }),
  );
  const told = () => [
    campaign.sheet(entityId).partyKnows.met,
    ...[1, 2].map((number) => campaign.prepFor(number)!.items[0]!.done),
  ];
  campaign.setPrepDone(lines[0]!, true);
  expect(told()).toEqual([true, true, true]);
  campaign.setPartyKnows(entityId, 'met', false);
  expect(told()).toEqual([false, false, false]);
  campaign.setPartyKnows(entityId, 'met', true);
  campaign.setPrepDone(lines[1]!, false);
  expect(told()).toEqual([false, false, false]);
});

test('a secret that comes out is out on its links, on every sheet and for the players, and logged once', () => {
  const { campaign, tamsin, links, lines, session } = evening();
  const text = 'The oil ledger lies under the floor.';
  const told = () => ({
    links: links.filter((id) => campaign.knownLinks().has(id)).length,
    sheets: [1, 2].map((number) => campaign.prepFor(number)!.items[0]!.done),
    players: campaign.playersView().discoveries.map(({ text }) => text),
    open: campaign.liveWhere().secrets.map(({ text }) => text),
  });
  const secret = { links: 0, sheets: [false, false], players: [], open: [text] };
  const out = { links: 2, sheets: [true, true], players: [text], open: [] };
  expect(told()).toEqual(secret);

  campaign.setPrepDone(lines[0]!, true);
  expect(told()).toEqual(out);
  campaign.setPrepDone(lines[1]!, true);
  expect(logged(campaign, session)).toEqual([['secret', `Party learned: ${text}`]]);
  expect(campaign.playersView().connections).toEqual([]);

  campaign.setPrepDone(lines[1]!, false);
  expect(told()).toEqual(secret);
  expect(logged(campaign, session)).toEqual([]);

  // The same from the card.
  campaign.setStringKnown(links[0]!, true);
  expect(told()).toEqual({ ...out, links: 1 });
  expect(campaign.sheet(tamsin).connections.map(({ partyKnows }) => partyKnows)).toContain(true);
  campaign.setPrepDone(lines[0]!, true);
  expect(logged(campaign, session)).toHaveLength(1);
  for (const id of links) campaign.setStringKnown(id, false);
  expect(told()).toEqual(secret);
});
