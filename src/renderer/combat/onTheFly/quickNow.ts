import { useBoard } from '@renderer/store/useBoard';
import type { Difficulty } from '@shared/combat/budgets';
import type { DraftInput } from '@shared/combat/creatureRequests';
import { create } from 'zustand';
import type { QuickKind, Told } from './quickKinds';

/** What the quick encounter shows, each kind with its own: a look at another one changes nothing. */
interface Quick {
  kind: QuickKind;
  difficulty: Difficulty;
  fight: DraftInput | null;
  told: Partial<Record<Told['kind'], Told>>;
}

const NOTHING: Quick = { kind: 'fight', difficulty: 'moderate', fight: null, told: {} };

/** It waits while its window is closed, and belongs to the campaign it was made up in. */
const useMadeUp = create<{ campaign: string; quick: Quick }>(() => ({
  campaign: '',
  quick: NOTHING,
}));

const campaignNow = (): string => useBoard.getState().info?.folder ?? '';

export function quickNow(): Quick {
  const { campaign, quick } = useMadeUp.getState();
  return campaign === campaignNow() ? quick : NOTHING;
}

export function useQuick(): Quick {
  useMadeUp();
  return quickNow();
}

export const setQuick = (patch: Partial<Quick>): void =>
  useMadeUp.setState({ campaign: campaignNow(), quick: { ...quickNow(), ...patch } });

export const setTold = (told: Told): void =>
  setQuick({ kind: told.kind, told: { ...quickNow().told, [told.kind]: told } });

/** What was kept or is fought doesn't come up again. */
export function forgetQuick(kind: QuickKind): void {
  if (kind === 'fight') setQuick({ ...NOTHING, told: quickNow().told });
  else setQuick({ kind: 'fight', told: { ...quickNow().told, [kind]: undefined } });
}
