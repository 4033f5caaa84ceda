import { join } from 'node:path';
import { openCampaign } from '@main/shell/openCampaign';
import SqliteDatabase from 'better-sqlite3';

/** Prints how long this process takes to open a campaign, or only to have SQLite check its file. */
const [, , folder, what] = process.argv as [string, string, string, 'campaign' | 'file'];
const start = performance.now();
if (what === 'campaign') {
  const campaign = openCampaign(folder);
  campaign.info();
  console.log(performance.now() - start);
  await campaign.close();
} else {
  const file = new SqliteDatabase(join(folder, 'campaign.db'));
  file.pragma('quick_check');
  console.log(performance.now() - start);
  file.close();
}
