import { create } from 'zustand';

/*
 * What a window keeps outside its components outlives them, and would stand in the next campaign, too.
 * It is dropped here, in one place. Stores are made with `campaignStore`, which sees to it.
 */

const campaignDrops = new Set<() => void>();
const rulesDrops = new Set<() => void>();
const useVersion = create(() => 0);

/** Registers what drops all that a module keeps of the open campaign. It runs when another one is opened. */
export function onCampaignReset(drop: () => void): void {
  campaignDrops.add(drop);
}

/** The same for lists of the campaign's rule books. It also runs when those books change. */
export function onRulesReset(drop: () => void): void {
  rulesDrops.add(drop);
}

/** Moves when such lists have been dropped: views that read them read them again. */
export const useRulesVersion = (): number => useVersion();

export function resetCampaign(): void {
  for (const drop of campaignDrops) drop();
}

export function resetRulesLists(): void {
  for (const drop of rulesDrops) drop();
  useVersion.setState((version) => version + 1, true);
}
