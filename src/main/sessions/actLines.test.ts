import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { expect, test } from 'vitest';
import { draftPlayerRecap } from './review/playerRecap';
import { summaryDraft } from './review/sessionFacts';

const HOUR = 60;
const DAY = 24 * HOUR;

/** A session on the first day, on which one act ends by itself and the players have to end another. */
function evening() {
  const campaign = openTestCampaign();
  const act = (title: string, status: 'autonomous' | 'player_active') => {
    const storylineId = campaign.createStoryline(title).storylineId!;
    campaign.updateStoryline(storylineId, { status });
    return campaign.createAct({ storylineId, title: 'Bells', startMin: 0, endMin: 12 * HOUR });
  };
  const [tide, heir] = [act('Tide', 'autonomous'), act('Heir', 'player_active')];
  const { id: session } = campaign.startSession();
  return { campaign, tide, heir, session };
}
const told = (campaign: Campaign, session: string) =>
  campaign
    .toldLines(session)
    .filter(({ kind }) => kind === 'event')
    .map(({ text }) => text);

const BY_ITSELF = 'Tide, “Bells”: If nobody intervenes';
const SAID = 'Heir, “Bells”: They fled';

test('the log, the summary and the review tell how acts ended, as the timeline does', () => {
  const { campaign, heir, session } = evening();
  campaign.shiftClock(4 * HOUR);
  expect(told(campaign, session)).toEqual([BY_ITSELF]);
  campaign.endActAs(heir, 'They fled');
  expect(told(campaign, session)).toEqual([BY_ITSELF, SAID]);
  expect(summaryDraft(campaign, session)).toBe(`${BY_ITSELF}. ${SAID}.`);
  expect(draftPlayerRecap(campaign, session)).not.toContain('Bells');
  expect(campaign.review(session).proposals).toMatchObject([
    { sub: 'Ignored by the players: ran on its own.', decision: null },
    { sub: 'You said how it ended.', after: 'They fled', decision: { decision: 'approved' } },
  ]);

  // Before noon none of it has happened.
  campaign.shiftClock(-3 * HOUR);
  expect(told(campaign, session)).toEqual([]);
  campaign.shiftClock(3 * HOUR);
  expect(told(campaign, session)).toEqual([BY_ITSELF, SAID]);
  campaign.chooseOutcome(heir, null);
  expect(told(campaign, session)).toEqual([BY_ITSELF]);
  campaign.log.undo();
  expect(told(campaign, session)).toEqual([BY_ITSELF, SAID]);
});

test('an outcome that is said or changed after the evening stands in its log all the same', () => {
  const { campaign, heir, session } = evening();
  campaign.shiftClock(4 * HOUR);
  campaign.endSession(session);
  campaign.shiftClock(30 * DAY);
  expect(told(campaign, session)).toEqual([BY_ITSELF]);
  const key = `act:${heir}`;
  campaign.decide(session, { key, action: 'approve', outcomeText: 'They fled' });
  expect(told(campaign, session)).toEqual([BY_ITSELF, SAID]);
  const about = () => campaign.review(session).proposals[1]!;
  expect(about().sub).toBe('You decided this in the review.');

  campaign.endActAs(heir, 'They won');
  expect(told(campaign, session)).toEqual([BY_ITSELF, 'Heir, “Bells”: They won']);
  expect(about()).toMatchObject({
    sub: 'Changed since: in the review it was “They fled”.',
    after: 'They won',
  });
  // Who looks back at that morning changes nothing that was played.
  campaign.setClock(10 * HOUR);
  expect(told(campaign, session)).toHaveLength(2);
});

test('sessions that are brought back get no lines on what happened between them', () => {
  const { campaign, session } = evening();
  campaign.endSession(session);
  campaign.shiftClock(4 * HOUR);
  const { id: next } = campaign.startSession();
  const { stepId } = campaign.undoSession(session, campaign.undoneWithSession(session).newestId);
  campaign.bringBack(stepId);
  expect(campaign.clockMin()).toBe(13 * HOUR);
  expect(told(campaign, next)).toEqual([]);
});
