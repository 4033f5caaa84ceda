import type { Campaign } from '@main/campaign';
import { createCampaign } from '@main/shell/openCampaign';
import { fillHollowTide } from './hollowTide';
import { fillLarge, type LargeSize } from './largeCampaign';

export type ExampleSize = 'small' | LargeSize;

/**
 * Makes an example campaign in a folder of its own inside `parent`, and opens it. The small one is
 * a world to look around in; the large one is what three years of weekly play leave behind, the huge
 * one has many times its cards.
 */
export async function buildExample(parent: string, size: ExampleSize): Promise<Campaign> {
  const campaign = createCampaign(parent, size === 'small' ? 'The Hollow Tide' : 'Long Campaign');
  if (size === 'small') await fillHollowTide(campaign);
  else await fillLarge(campaign, size);
  return campaign;
}
