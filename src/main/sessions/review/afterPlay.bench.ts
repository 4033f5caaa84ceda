import { benchCampaign, fastestMs, print } from '@tests/measure';
import { test } from 'vitest';

const LINES = 900;

test("the players' view, the review, and taking back an evening of 900 steps", async () => {
  const campaign = await benchCampaign();
  const open = campaign.openSession();
  if (open) campaign.endSession(open.id);
  const { id } = campaign.startSession();
  const people = campaign.rows('entity', `type = 'NPC' LIMIT ${LINES}`);
  for (let line = 0; line < LINES; line++) {
    const entityId = people[line % people.length]!.id;
    campaign.addLog({ kind: 'meeting', text: `Line ${line}`, entityId });
  }
  const sql = campaign.db.prepare('SELECT * FROM entity');
  const sqlMs = fastestMs(() => sql.all());
  const plain = 'the bare SQL of the cards';
  let notes = 0;
  const change = () => campaign.setDmNotes({ text: `Note ${++notes}` });
  print(
    'players:view',
    fastestMs(() => campaign.playersView(), change),
    sqlMs,
    plain,
    { times: 3 },
  );
  print(
    'review:view',
    fastestMs(() => campaign.review(id), change),
    sqlMs,
    plain,
    { times: 5 },
  );
  const [newest] = campaign.log.recent(1);
  const start = performance.now();
  campaign.undoSession(id, newest!.id);
  print(`review:undoSession, ${LINES} steps`, performance.now() - start, sqlMs, plain, {
    times: 40,
  });
});
