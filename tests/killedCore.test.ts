import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { setTimeout as wait } from 'node:timers/promises';
import { openCampaign } from '@main/shell/openCampaign';
import { backupsOf } from '@main/store/backupFolders';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openTestCampaign } from './campaign';
import { buildForNode } from './ownProcess';

/** `CORVANE_KILLS=1000 npx vitest run tests/killedCore` takes some minutes. */
const KILLS = Number(process.env.CORVANE_KILLS ?? 5);
const TIMEOUT_MS = 60_000 + KILLS * 10_000;

let busyCore: Awaited<ReturnType<typeof buildForNode>>;
beforeAll(async () => {
  busyCore = await buildForNode('busyCore');
});
afterAll(() => busyCore.remove());

/** Kills the core somewhere in the middle of its work; answers the last step it had finished. */
async function killAtWork(folder: string): Promise<number> {
  const core = spawn(process.execPath, [busyCore.file, folder], {
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  let output = '';
  core.stdout.on('data', (text) => {
    output += text;
  });
  await Promise.race([once(core.stdout, 'data'), once(core, 'exit')]);
  await wait(Math.random() * 40);
  expect(core.exitCode).toBeNull();
  core.kill('SIGKILL');
  await once(core, 'close');
  return Number(output.split('\n').at(-2));
}

test(
  'a core killed at any moment loses no finished step and leaves no half one',
  async () => {
    let folder = '';
    for (let kill = 0; kill < KILLS; kill++) {
      if (kill % 20 === 0) folder = await closedCampaign();
      const finished = await killAtWork(folder);
      const campaign = openCampaign(folder);
      const left = campaign.setting('left');
      const { undoLabel, redoLabel } = campaign.log.state();
      // Killed between an undo and its redo, the last step is undone: whole, and there to redo.
      expect(Number(left) + (redoLabel ? 1 : 0)).toBeGreaterThanOrEqual(finished);
      expect(campaign.setting('right')).toBe(left);
      expect(campaign.rows('entity')).toHaveLength(Number(left));
      expect(undoLabel).toBe(`Step ${left}`);
      campaign.log.redo();
      await campaign.close();
    }
    for (const backup of backupsOf(folder)) {
      const campaign = openCampaign(backup.folder);
      expect(campaign.setting('right')).toBe(campaign.setting('left'));
      await campaign.close();
    }
  },
  TIMEOUT_MS,
);

async function closedCampaign(): Promise<string> {
  const campaign = openTestCampaign();
  await campaign.close();
  return campaign.folder;
}
