import { openTestCampaign } from '@tests/campaign';
import { expect, test, vi } from 'vitest';
import { partyPlace } from './partyPlace';

test('the land around the party is that of its place, or of what that lies in', () => {
  const campaign = openTestCampaign();
  expect(partyPlace(campaign)).toEqual({ locationId: '', land: null });

  const region = (locationId: string, kind: string | null, parentLocationId: string | null) => ({
    ...{ locationId, kind, parentLocationId, name: locationId, biome: null },
  });
  const regions = [region('quay', 'landmark', 'Saltmere'), region('Saltmere', 'town', null)];
  vi.spyOn(campaign, 'deskView').mockReturnValue({ map: { id: 'coast' } } as never);
  vi.spyOn(campaign, 'mapScreen').mockReturnValue({ regions } as never);
  const landAt = (locationId: string) => {
    campaign.partyNow = () => ({ locationId, atMin: 0 }) as never;
    return partyPlace(campaign).land;
  };
  expect(landAt('quay')).toEqual({ setting: 'city', place: 'Saltmere' });
  expect(landAt('off the map')).toBeNull();
});
