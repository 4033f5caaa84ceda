import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

const DAY = 24 * 60;

/** A session in which the party met Bryn. */
function eveningWithBryn() {
  const campaign = openTestCampaign();
  const bryn = addCard(campaign, { name: 'Bryn' });
  const { id: session } = campaign.startSession();
  const { id: line } = campaign.addLog({
    kind: 'meeting',
    text: 'Asked for soup',
    entityId: bryn.id,
  });
  return { campaign, bryn, session, line };
}
const knownOf = (campaign: Campaign, cardId: string) =>
  campaign.rows('knowledge', "entity_id = ? AND status = 'active'", cardId).map((row) => row.field);

test('who was met is proposed as known, and stays listed once decided', () => {
  const { campaign, bryn, session } = eveningWithBryn();
  const key = `know:${bryn.id}`;
  const proposal = () => campaign.review(session).proposals[0];
  expect(campaign.review(session).during).toMatchObject({ entries: 2, meetings: 1 });
  expect(proposal()).toMatchObject({ before: 'DM only', after: 'Known to party: Name, Location' });

  campaign.decide(session, { key, action: 'flag', note: 'Ask Ana' });
  expect(campaign.approveAllUnflagged(session)).toBe(0);
  expect(campaign.log.state().undoLabel).toBe('Flagged: Bryn · what the party knows');

  campaign.decide(session, { key, action: 'approve', fields: ['name'] });
  expect(knownOf(campaign, bryn.id)).toEqual(['name']);
  expect(proposal()).toMatchObject({
    before: 'DM only',
    after: 'Known to party: Name',
    decision: { decision: 'approved', note: '' },
  });
  campaign.decide(session, { key, action: 'reopen' });
  expect(proposal()).toMatchObject({ before: 'Name', decision: null });
  expect(campaign.approveAllUnflagged(session)).toBe(1);
  expect(campaign.log.state().undoLabel).toBe('Approved 1 change from session 1');
  expect(knownOf(campaign, bryn.id)).toEqual(['location', 'name']);

  campaign.decide(session, { key, action: 'reopen' });
  expect(proposal()).toBeUndefined();
  expect(() => campaign.decide(session, { key, action: 'approve' })).toThrow(
    'That review item is no longer open',
  );
  // The clock went back to before they met.
  campaign.shiftClock(-60);
  expect(proposal()).toMatchObject({ before: 'DM only' });
});

test.each([
  { action: 'revive', conflicts: 0, status: 'active', lines: 2 },
  { action: 'remove_entry', conflicts: 0, status: 'defunct', lines: 1 },
  { action: 'flag', conflicts: 1, status: 'defunct', lines: 2 },
] as const)('somebody met is in History: $action', ({ action, conflicts, status, lines }) => {
  const { campaign, bryn, session, line: before } = eveningWithBryn();
  campaign.setEntityStatus(bryn.id, 'defunct');
  // Who dies after the soup was there to ask for it, and the players have met him.
  expect(campaign.review(session)).toMatchObject({ conflicts: [], proposals: [{ name: 'Bryn' }] });
  expect(campaign.playersView().people).toHaveLength(1);
  campaign.setLogStatus(before, 'defunct');

  const soup = { kind: 'meeting', text: 'Asked for soup', entityId: bryn.id } as const;
  const { id: line } = campaign.addLog(soup);
  expect(campaign.review(session)).toMatchObject({
    conflicts: [
      { quote: 'Asked for soup', options: [{ label: 'The log is right: bring Bryn back' }, {}] },
    ],
    proposals: [],
  });

  campaign.decide(session, { key: `history-meet:${line}`, action });
  const review = campaign.review(session);
  expect(review.conflicts).toHaveLength(conflicts);
  expect(review.during.entries).toBe(lines);
  expect(campaign.entityRow(bryn.id).status).toBe(status);
});

test('acts that ended are proposed with their outcome, and approving fixes it', () => {
  const campaign = openTestCampaign();
  const act = (title: string, status: 'autonomous' | 'player_active', endMin: number) => {
    const storylineId = campaign.createStoryline(title).storylineId!;
    campaign.updateStoryline(storylineId, { status });
    return campaign.createAct({ storylineId, title: 'Bells', startMin: 0, endMin });
  };
  const tide = act('Tide', 'autonomous', DAY);
  const heir = act('Heir', 'player_active', DAY);
  act('Later', 'autonomous', 3 * DAY);
  const { acts, storylines } = campaign.timeline();
  const outcomeId = acts.find(({ id }) => id === tide)!.outcomes[0]!.id;
  campaign.addTrigger({
    sourceActId: tide,
    outcomeId,
    targetStorylineId: storylines[1]!.storylineId,
    effect: { type: 'shift_act', actId: heir, minutes: 90 },
  });
  const { id: session } = campaign.startSession();
  campaign.setClock(2 * DAY);

  expect(campaign.review(session).proposals).toMatchObject([
    {
      what: 'Tide · Act I outcome',
      before: 'In progress',
      after: 'If nobody intervenes',
      ripples: ['T1: moves Heir · Act I (Bells) later by 1.5 h'],
    },
    { what: 'Heir · Act I outcome', before: 'Waiting', after: 'Choose an outcome' },
  ]);
  expect(campaign.approveAllUnflagged(session)).toBe(1);
  const isDecided = { before: 'Open', sub: 'You decided this in the review.' };
  expect(campaign.review(session).proposals[0]).toMatchObject(isDecided);

  const heirs = { key: `act:${heir}`, action: 'approve' } as const;
  expect(() => campaign.decide(session, heirs)).toThrow('Choose an outcome first');
  expect(() => campaign.decide(session, { ...heirs, outcomeId })).toThrow(
    'Choose an outcome first',
  );
  // The live table asks, too, until it has an answer or was told not to.
  const asked = () => campaign.live().advisor.flatMap(({ actId }) => actId ?? []);
  expect(asked()).toEqual([heir]);
  campaign.decide(session, { key: heirs.key, action: 'reject' });
  expect(asked()).toEqual([]);
  campaign.decide(session, { key: heirs.key, action: 'reopen' });
  expect(asked()).toEqual([heir]);
  campaign.decide(session, { ...heirs, outcomeText: 'Kesh shows the ring' });
  expect(campaign.log.state().undoLabel).toBe('Approved: Heir · Act I outcome');
  expect(asked()).toEqual([]);
  expect(campaign.review(session).proposals[1]).toMatchObject({ after: 'Kesh shows the ring' });
  campaign.endActAs(heir, 'Kesh shows the ring');
  const { outcomes } = campaign.timeline().acts.find(({ id }) => id === heir)!;
  expect(outcomes.map(({ label }) => label)).toEqual([
    'If nobody intervenes',
    'Kesh shows the ring',
  ]);
});

test('how hard the fights were moves the budgets of the next ones', () => {
  const campaign = openTestCampaign();
  const { id: session } = campaign.startSession();
  for (const feedback of ['too_easy', 'too_easy', 'hard'] as const) {
    const { id } = campaign.addLog({ kind: 'fight', text: 'Ghouls' });
    campaign.setFeedback(id, feedback);
  }
  expect(campaign.review(session).fights.map(({ feedback }) => feedback)).toEqual([
    'too_easy',
    'too_easy',
    'hard',
  ]);
  expect(campaign.encountersView().adaptation.explain).toContain('budgets raised 10%');
});

test('a whole session goes with all since, which is named, and one press brings everything back', () => {
  const { campaign, bryn, session } = eveningWithBryn();
  campaign.shiftClock(30);
  campaign.log.undo();
  campaign.shiftClock(45);
  const newestId = () => campaign.log.recent(1)[0]!.id;
  const everything = () =>
    (['entity', 'session', 'session_prep', 'log_entry', 'campaign_settings'] as const).map(
      (table) => campaign.rows(table, '1 ORDER BY rowid'),
    );
  expect(campaign.undoneWithSession(session)).toMatchObject({ sessions: [], changes: [] });
  campaign.endSession(session);
  campaign.createPrep(7);
  campaign.createPrep(8);
  campaign.startSession();
  addCard(campaign, { name: 'Pell' });
  const before = everything();

  const also = campaign.undoneWithSession(session);
  expect(also.sessions.map(({ number }) => number)).toEqual([2]);
  expect(also.changes).toEqual([
    'Added NPC Pell',
    'Started session 2',
    'Started the prep sheet for session 8',
    'Started the prep sheet for session 7',
  ]);
  expect(() => campaign.undoSession(session, 'older')).toThrow('There has been a newer change');
  campaign.undoSession(session, also.newestId);
  expect(campaign.clockMin()).toBe(540);
  expect(campaign.cardsByName().map(({ name }) => name)).toEqual(['Bryn']);
  expect(() => campaign.review(session)).toThrow('That session is gone');
  campaign.log.undo();
  expect(everything()).toEqual(before);

  campaign.undoSession(session, newestId());
  campaign.shiftClock(60);
  const { stepId, changes } = campaign.takenBack()!;
  expect(changes).toHaveLength(1);
  campaign.bringBack(stepId);
  expect(everything()).toEqual(before);
  expect(campaign.log.state().undoLabel).toBe(
    'Brought back session 1 and all since, without 1 later change',
  );
  expect(campaign.takenBack()).toBeNull();
  expect(() => campaign.bringBack(stepId)).toThrow('That is back already');
  campaign.log.undo();
  expect(campaign.clockMin()).toBe(600);

  campaign.db.exec('DELETE FROM command_row');
  expect(() => campaign.undoneWithSession(session)).toThrow(
    'The start of this session is no longer in the change log',
  );
  expect(campaign.entityRow(bryn.id).name).toBe('Bryn');
});
