import type { Campaign } from '@main/campaign';
import { travelHandlers } from '@main/places/travel/handlers';
import type { Asked } from '@main/shell/handlers';
import { useWindow } from '@renderer/store/useWindow';
import type { CampaignPatch } from '@shared/store/requests';
import { openTestCampaign } from '@tests/campaign';
import { beforeEach, expect, test, vi } from 'vitest';
import { addPartyToken, renameToken } from './tokenActions';

let campaign: Campaign;
const view = () => campaign.mapScreen('coast');

/** The window asks a core that has only this campaign. */
async function invoke(channel: string, input: unknown) {
  const handlers = travelHandlers as Record<string, (input: unknown, asked: Asked) => unknown>;
  const handler = handlers[channel];
  if (handler) return { ok: true, value: handler(input, { campaign } as Asked) };
  if (channel === 'campaign:update') campaign.updateCampaign(input as CampaignPatch);
  return { ok: true };
}

beforeEach(() => {
  vi.stubGlobal('window', { corvane: { invoke } });
  campaign = openTestCampaign();
  campaign.log.run('Maps', (write) => {
    write.insert('map', { id: 'coast', name: 'The coast', image_path: 'maps/coast.png' });
  });
  useWindow.setState({ info: campaign.info(), message: null });
  return () => useWindow.setState({ info: null, message: null });
});

test('the party comes first, then further parties under the names that are free', async () => {
  await addPartyToken(view());
  expect(view().party).toMatchObject({ x: 500, y: 500 });

  const before = view();
  await Promise.all([addPartyToken(before), addPartyToken(before)]);
  campaign.addGroup({ mapId: 'coast', name: 'party 4', x: 0, y: 0 });
  await addPartyToken(view());
  await addPartyToken(view(), [30, 40]);
  expect(view().groups).toMatchObject([
    { name: 'Party 2', x: 524, y: 524 },
    { name: 'party 4' },
    { name: 'Party 3', x: 548, y: 548 },
    { name: 'Party 5', x: 30, y: 40 },
  ]);
});

test.each([
  { who: 'Refugees', to: ' the PARTY ', done: false },
  { who: 'Refugees', to: 'REFUGEES', done: true },
  { who: 'Refugees', to: '   ', done: false },
  { who: null, to: 'refugees', done: false },
  { who: null, to: 'The party', done: true },
  { who: null, to: 'The Lanterns', done: true },
])('renaming $who to "$to": $done', async ({ who, to, done }) => {
  const refugees = campaign.addGroup({ mapId: 'coast', name: 'Refugees', x: 0, y: 0 });
  expect(await renameToken(view(), who && refugees, to)).toBe(done);
  const isTaken = !done && to.trim() !== '';
  expect(useWindow.getState().message?.isError ?? false).toBe(isTaken);
  const name = who ? view().groups[0]!.name : campaign.info().partyName;
  expect(name).toBe(done ? to : (who ?? 'The party'));
});
