import { Button } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { act, useWindow } from '@renderer/store/useWindow';
import { formatClock } from '@shared/calendar/clock';
import type { MapScreenView } from '@shared/places/mapScreen';
import { useMapSheet } from '../sheet/mapPart';
import { MapLine } from '../view/MapLine';

/** Where the party is, in a line under the map. */
export function WhereNow() {
  const { view, showMap } = useMapSheet();
  const { map, party, partyMap } = view;
  const now = useWindow((s) => s.info?.clockMin ?? 0);
  if (map.kind === 'battle' || party?.road) return null;
  if (partyMap) return <PartyElsewhere mapId={map.id} {...{ partyMap, showMap }} />;
  if (!party) return <MapLine>The party is not on this map yet: press + Token</MapLine>;
  return (
    <MapLine>
      <span>
        The party is {party.locationName ? 'in ' : ''}
        <b>{party.locationName ?? 'between places'}</b>
      </span>
      <span>
        {/* The clock may have been turned back since. */}
        {party.atMin <= now && `since ${formatClock(party.atMin)} · `}
        {phoneLayout ? 'touch a place to travel' : 'drag the party token to travel'}
      </span>
      {!map.widthKm && <span>Set the map scale to get travel time estimates.</span>}
    </MapLine>
  );
}

interface PartyElsewhereProps {
  mapId: string;
  partyMap: NonNullable<MapScreenView['partyMap']>;
  showMap: (mapId: string) => void;
}

/** The party is on another map: leads there, or takes them here. */
export function PartyElsewhere({ mapId, partyMap, showMap }: PartyElsewhereProps) {
  return (
    <MapLine>
      <span>
        The party is on{' '}
        {partyMap.inHistory ? (
          <b>{partyMap.name}</b>
        ) : (
          <Button look="link" title="Show that map" onClick={() => showMap(partyMap.id)}>
            {partyMap.name}
          </Button>
        )}
      </span>
      <Button
        look="link"
        title="No travel, no time passes"
        onClick={() => void act('party:toMap', { mapId: mapId })}
      >
        Move them here
      </Button>
    </MapLine>
  );
}
