import { openCampaign } from '@main/shell/openCampaign';

/**
 * Changes a campaign as fast as it can until it is killed. Every step writes its number into
 * two settings and a card; the printed number says which step is done.
 */
const campaign = openCampaign(process.argv[2]!);
const boardId = campaign.globalBoard().id;
let isCopying = false;

for (let step = Number(campaign.setting('left') ?? 0) + 1; ; step++) {
  campaign.log.run(`Step ${step}`, () => {
    campaign.setSetting('left', step, '');
    const attributes = { bio: `${step} `.repeat(2000) };
    campaign.createEntity({ boardId, type: 'NPC', name: String(step), attributes, place: false });
    campaign.setSetting('right', step, '');
  });
  process.stdout.write(`${step}\n`);
  if (step % 7 === 0) {
    campaign.log.undo();
    campaign.log.redo();
  }
  if (step % 40 === 0 && !isCopying) {
    isCopying = true;
    void campaign.backup().finally(() => {
      isCopying = false;
    });
  }
  // Lets the backup and the output go on.
  if (step % 5 === 0) await new Promise((next) => setImmediate(next));
}
