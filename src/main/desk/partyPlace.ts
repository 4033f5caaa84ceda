import type { Campaign } from '@main/campaign';
import { landAround, type PartyLand } from '@shared/calendar/surroundings/settings';

/** The party's place, and what the map says about the land around it. */
export function partyPlace(campaign: Campaign): PartyLand {
  const locationId = campaign.partyNow()?.locationId ?? null;
  const { map } = campaign.deskView();
  const regions = map && locationId ? campaign.mapScreen(map.id).regions : [];
  return { locationId: locationId ?? '', land: landAround(regions, locationId) };
}
