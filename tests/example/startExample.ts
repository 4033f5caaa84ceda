import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import { createCampaign } from '@main/shell/openCampaign';
import { type Program, type ProgramOptions, startProgram } from '../program';
import { buildExample, type ExampleSize } from './example';

/** Opens an example in the real program; `prepare` can add to it first. `stop` deletes it. */
export const startExample = (
  prepare?: (campaign: Campaign) => void | Promise<void>,
  size: ExampleSize = 'small',
  options?: ProgramOptions,
): Promise<Program> => startOn((home) => buildExample(home, size), prepare, options);

/** The real program on a campaign that holds only what `prepare` puts in. */
export const startCampaign = (prepare: (campaign: Campaign) => void): Promise<Program> =>
  startOn((home) => createCampaign(home, 'The Hollow Tide'), prepare);

async function startOn(
  make: (home: string) => Campaign | Promise<Campaign>,
  prepare?: (campaign: Campaign) => void | Promise<void>,
  options?: ProgramOptions,
): Promise<Program> {
  const home = mkdtempSync(path.join(tmpdir(), 'corvane-'));
  const campaign = await make(home);
  await prepare?.(campaign);
  await campaign.close();
  const program = await startProgram({ ...options, campaign: campaign.folder });
  const stop = async () => {
    await program.stop();
    rmSync(home, { recursive: true, force: true });
  };
  return { ...program, stop };
}
