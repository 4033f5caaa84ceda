import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

test('a storyline on the desk says what its board and the timeline say', () => {
  const campaign = openTestCampaign();
  const { id: boardId, storylineId } = campaign.createStoryline('Tide');
  campaign.updateStoryline(storylineId!, { status: 'autonomous' });
  addCard(campaign, { boardId });
  const gone = addCard(campaign, { boardId, name: 'Brannoch' });
  const actId = campaign.createAct({
    storylineId: storylineId!,
    title: 'Bells',
    startMin: 0,
    endMin: 60,
  });
  const [outcome] = campaign.timeline().acts[0]!.outcomes;
  campaign.addTrigger({
    sourceActId: actId,
    outcomeId: outcome!.id,
    targetStorylineId: storylineId!,
    effect: { type: 'set_status', status: 'concluded' },
  });
  const shown = () => campaign.deskView().storylines[0];
  campaign.setClock(30);
  expect(shown()).toMatchObject({ statusNow: 'autonomous', cardCount: 2 });

  campaign.setEntityStatus(gone.id, 'defunct');
  campaign.setClock(60);
  expect(shown()).toMatchObject({ status: 'autonomous', statusNow: 'concluded', cardCount: 1 });
});
