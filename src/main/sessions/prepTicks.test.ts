import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { expect, test } from 'vitest';

function withScene(): { campaign: Campaign; scene: string } {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  return { campaign, scene: campaign.addPrepItem(sheet, 'scene', { title: 'The mill' }) };
}
const scenesIn = (campaign: Campaign, log: string) =>
  campaign
    .logRows(log)
    .flatMap(({ kind, text, status }) => (kind === 'scene' ? [[text, status]] : []));

test('a scene is played once, in the log that records', () => {
  const { campaign, scene } = withScene();
  const first = campaign.startSession().id;
  campaign.setPrepDone(scene, true);
  campaign.setPrepDone(scene, true);
  expect(campaign.log.state().undoLabel).toBe('Played The mill');
  expect(scenesIn(campaign, first)).toEqual([['Scene played: The mill', 'active']]);
  expect(campaign.prepItemRow(scene)).toMatchObject({ played_session_id: first, done_at_min: 540 });

  expect(campaign.sessionLog(null).scenes).toEqual({ played: 1, all: 1 });

  campaign.endSession(first);
  campaign.startSession();
  campaign.setPrepDone(scene, false);
  expect(campaign.prepItemRow(scene)).toMatchObject({ played_session_id: null, done: false });
  campaign.setPrepDone(scene, true);
  expect(campaign.prepItemRow(scene).played_session_id).toBe(first);
});

test('without a log that records, a played scene is kept for the next one or left out', () => {
  const { campaign, scene } = withScene();
  campaign.setPrepDone(scene, true, { log: false, archive: true });
  expect(campaign.takePending()).toBeNull();
  expect(campaign.prepItemRow(scene)).toMatchObject({ done: true, archived: true });

  campaign.setPrepDone(scene, false);
  expect(campaign.prepItemRow(scene).archived).toBe(false);
  campaign.setPrepDone(scene, true);
  expect(campaign.takePending()?.text).toBe('Scene played: The mill');

  campaign.setPrepDone(scene, false);
  const { id } = campaign.startSession();
  campaign.pauseSession(true);
  campaign.setPrepDone(scene, true);
  expect(scenesIn(campaign, id)).toEqual([]);
  expect(campaign.prepItemRow(scene).played_session_id).toBeNull();
});
