import type { Campaign } from '@main/campaign';
import { createCampaign } from '@main/store/openCampaign';
import { fillHollowTide } from './hollowTide';
import { fillLarge } from './largeCampaign';

/**
 * Makes an example campaign in a folder of its own inside `parent`, and opens it. The small one is
 * a world to look around in; the large one is what years of play leave behind.
 */
export async function buildExample(parent: string, size: 'small' | 'large'): Promise<Campaign> {
  const campaign = createCampaign(parent, size === 'small' ? 'The Hollow Tide' : 'Long Campaign');
  if (size === 'small') await fillHollowTide(campaign);
  else fillLarge(campaign);
  return campaign;
}
