import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { statSync, truncateSync } from 'node:fs';
import { join } from 'node:path';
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

/** A core at work in this campaign. `finished`: the last step that it answered. */
async function startWork(folder: string) {
  const core = spawn(process.execPath, [busyCore.file, folder], {
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  let output = '';
  core.stdout.on('data', (text) => {
    output += text;
  });
  await Promise.race([once(core.stdout, 'data'), once(core, 'exit')]);
  return {
    finished: () => Number(output.split('\n').at(-2)),
    async kill() {
      expect(core.exitCode).toBeNull();
      core.kill('SIGKILL');
      await once(core, 'close');
    },
  };
}

/** Kills the core somewhere in the middle of its work; answers the last step it had finished. */
async function killAtWork(folder: string): Promise<number> {
  const core = await startWork(folder);
  await wait(Math.random() * 40);
  await core.kill();
  return core.finished();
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

test(
  'a file that is cut in two, also while the core saves into it, costs no finished step',
  async () => {
    const cuts = Array.from({ length: KILLS }, (_, cut) => cut);
    const cutInTurn = async () => {
      for (let cut = cuts.pop(); cut !== undefined; cut = cuts.pop()) {
        const folder = await closedCampaign();
        const finished = await cutAtWork(folder, cut);
        const campaign = openCampaign(folder);
        campaign.log.redo();
        expect(Number(campaign.setting('left'))).toBeGreaterThanOrEqual(finished);
        expect(campaign.rows('entity')).toHaveLength(Number(campaign.setting('left')));
        await campaign.close();
      }
    };
    await Promise.all(Array.from({ length: 5 }, cutInTurn));
  },
  TIMEOUT_MS,
);

/**
 * Cuts a file of a busy core's campaign, and kills the core a few seconds later. Answers the last step
 * that had been finished before the cut.
 */
async function cutAtWork(folder: string, cut: number): Promise<number> {
  const core = await startWork(folder);
  await wait(Math.random() * 2000);
  const database = join(folder, 'campaign.db');
  if (cut % 4 < 3) waitForSave(database);
  const finished = core.finished();
  const file = cut % 2 === 0 ? database : `${database}-wal`;
  truncateSync(file, statSync(file).size / 2);
  await wait(2000 + Math.random() * 3000);
  await core.kill();
  return finished;
}

/** Looks without a pause: a save takes some milliseconds. */
function waitForSave(database: string): void {
  const { mtimeMs } = statSync(database);
  for (const since = Date.now(); Date.now() - since < 3000; ) {
    if (statSync(database).mtimeMs !== mtimeMs) return;
  }
}

async function closedCampaign(): Promise<string> {
  const campaign = openTestCampaign();
  await campaign.close();
  return campaign.folder;
}
