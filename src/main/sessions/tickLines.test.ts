import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

interface Ticked {
  tick: (done: boolean) => void;
  /** Gives it other words, where a line has some. */
  retell?: (words: string) => void;
}

const prepLine = (campaign: Campaign, kind: 'scene' | 'discovery', fields = {}): Ticked => {
  const id = campaign.addPrepItem(campaign.createPrep(1), kind, { title: 'Old', ...fields });
  return {
    tick: (done) => campaign.setPrepDone(id, done),
    retell: (title) => campaign.updatePrepItem(id, { title }),
  };
};
const met = (campaign: Campaign, type: 'NPC' | 'LOCATION' | 'CLUE'): Ticked => {
  const { id } = addCard(campaign, { type, name: 'Old' });
  return {
    tick: (known) => campaign.setPartyKnows(id, 'met', known),
    retell: (name) => campaign.updateEntity(id, { name }),
  };
};
const linkOf = (campaign: Campaign, text: string): Ticked => {
  const [sourceId, targetId] = [addCard(campaign).id, addCard(campaign, { name: 'Bo' }).id];
  const connections = [{ sourceId, targetId, type: 'KNOWS' }];
  const secretId = campaign.saveSecret({ id: null, kind: 'secret', text, connections });
  const [link] = campaign.secretView(secretId)!.connections;
  return { tick: (known) => campaign.setStringKnown(link!.id, known) };
};

const TICKS: Record<string, (campaign: Campaign) => Ticked> = {
  'somebody is met': (campaign) => met(campaign, 'NPC'),
  'a place is visited': (campaign) => met(campaign, 'LOCATION'),
  'a clue is found': (campaign) => met(campaign, 'CLUE'),
  'a secret comes out': (campaign) => linkOf(campaign, 'Old'),
  'a scene is played': (campaign) => prepLine(campaign, 'scene'),
  'a line of the sheet comes out': (campaign) => prepLine(campaign, 'discovery'),
};

test.each(Object.entries(TICKS))('%s: the tick and its line come and go together', (_, make) => {
  const campaign = openTestCampaign();
  const { tick, retell } = make(campaign);
  const told = (id: string) =>
    campaign.logRows(id).flatMap(({ kind, text }) => (kind === 'session' ? [] : [text]));
  const { id: first } = campaign.startSession();
  tick(true);
  const [line, ...others] = told(first);
  expect([line, others]).toEqual([expect.stringContaining('Old'), []]);
  retell?.('New');
  tick(false);
  expect(told(first)).toEqual([]);
  tick(true);
  const again = line!.replace('Old', retell ? 'New' : 'Old');
  expect(told(first)).toEqual([again]);

  // An evening that is over stays as it was, and what it tells isn't told again.
  campaign.endSession(first);
  const { id: second } = campaign.startSession();
  tick(false);
  tick(true);
  expect([told(first), told(second)]).toEqual([[again], []]);
  campaign.endSession(second);
  campaign.continueSession(first);

  const { id: lineId } = campaign.logRows(first).find(({ kind }) => kind !== 'session')!;
  campaign.updateLog(lineId, { text: 'In words of my own' });
  tick(false);
  expect(told(first)).toEqual(['In words of my own']);
});

test('without a log, a tick that is taken back isn’t offered to begin one with', () => {
  const campaign = openTestCampaign();
  const { tick } = met(campaign, 'NPC');
  tick(true);
  expect(campaign.takePending()?.text).toBe('Party met Old');
  tick(false);
  expect(campaign.takePending()).toBeNull();
});
