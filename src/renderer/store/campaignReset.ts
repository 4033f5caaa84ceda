import { create } from 'zustand';

const drops = new Set<() => void>();
const useVersion = create(() => 0);

/**
 * Registers what drops the lists that a module keeps of the open campaign's rule books. It runs when
 * those books change, and when another campaign is opened.
 */
export function onCampaignReset(drop: () => void): void {
  drops.add(drop);
}

/** Moves when such lists have been dropped: views that read them read them again. */
export const useRulesVersion = (): number => useVersion();

export function resetCampaignLists(): void {
  for (const drop of drops) drop();
  useVersion.setState((version) => version + 1, true);
}
