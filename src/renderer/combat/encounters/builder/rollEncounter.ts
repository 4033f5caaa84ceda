import { callChannel } from '@renderer/store/callChannel';
import type { DraftInput } from '@shared/combat/creatureRequests';
import type { BuildAsk } from '@shared/combat/suggestRequests';

/** What a roll brought: an encounter, null where nothing fits, neither where it failed. */
interface Rolled {
  draft?: DraftInput | null;
  problem: string | null;
}

export async function rollEncounter(ask: BuildAsk, nothingFits: string): Promise<Rolled> {
  try {
    const draft = await callChannel('encounter:roll', ask);
    return { draft, problem: draft ? null : nothingFits };
  } catch (error) {
    return { problem: (error as Error).message };
  }
}
