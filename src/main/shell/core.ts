import type { Campaign } from '@main/campaign';

/** The running core: what handlers of every subsystem may lean on. */
export interface Core {
  /** The open campaign, or null. */
  campaign: Campaign | null;
  /** Corvane's per-user folder. */
  userData: string;
}
