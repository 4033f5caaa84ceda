import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import { type Program, startProgram } from '../program';
import { buildExample, type ExampleSize } from './example';

/** Opens an example in the real program; `prepare` can add to it first. `stop` deletes it. */
export async function startExample(
  prepare?: (campaign: Campaign) => void,
  size: ExampleSize = 'small',
): Promise<Program> {
  const home = mkdtempSync(path.join(tmpdir(), 'corvane-'));
  const campaign = await buildExample(home, size);
  prepare?.(campaign);
  await campaign.close();
  const program = await startProgram({ campaign: campaign.folder });
  const stop = async () => {
    await program.stop();
    rmSync(home, { recursive: true, force: true });
  };
  return { ...program, stop };
}
