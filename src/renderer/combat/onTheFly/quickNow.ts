import { campaignStore } from '@renderer/store/stores';
import type { Difficulty } from '@shared/combat/budgets';
import type { DraftInput } from '@shared/combat/creatureRequests';
import type { QuickKind, Told } from './quickKinds';

/** What the quick encounter shows, each kind with its own: a look at another one changes nothing. */
interface Quick {
  kind: QuickKind;
  difficulty: Difficulty;
  fight: DraftInput | null;
  told: Partial<Record<Told['kind'], Told>>;
}

const NOTHING: Quick = { kind: 'fight', difficulty: 'moderate', fight: null, told: {} };

/** It waits while its window is closed. */
export const useQuick = campaignStore<Quick>(() => NOTHING);
export const { getState: quickNow, setState: setQuick } = useQuick;

export const setTold = (told: Told): void =>
  setQuick({ kind: told.kind, told: { ...quickNow().told, [told.kind]: told } });

/** What was kept or is fought doesn't come up again. */
export function forgetQuick(kind: QuickKind): void {
  if (kind === 'fight') setQuick({ ...NOTHING, told: quickNow().told });
  else setQuick({ kind: 'fight', told: { ...quickNow().told, [kind]: undefined } });
}
