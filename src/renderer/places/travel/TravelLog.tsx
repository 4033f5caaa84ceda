import { Button, ColourInput, Fold, IconButton, LongList, Tabs } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { PartyPlace, TravelGroupView, TripView } from '@shared/places/travel/travel';
import { Plus, X } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { DeletedTrip, TRIP_PX, TripLegs, TripRow } from './TripRow';
import { askTokenName, usePartyName } from './tokenActions';
import { groupColour } from './tokenColours';
import { useTravels } from './travels';

interface TravelLogProps {
  view: MapScreenView;
  onAddToken: () => void;
  onClose: () => void;
}

/** Every trip on a map, of the party and of the other tokens there. The one that is chosen lies on the map. */
export function TravelLog({ view, onAddToken, onClose }: TravelLogProps) {
  const trips = useAnswer('trips:view', { mapId: view.map.id });
  const tokenId = useTravels((s) => s.loggedId);
  // One that has gone to History leaves the party's trips.
  const group = view.groups.find(({ id }) => id === tokenId) ?? null;
  const own = trips?.filter(({ groupId }) => groupId === (group?.id ?? null));
  return (
    <section className="travel-log" aria-label="Travel log">
      <header className="side-head">
        <h2>Travel log</h2>
        <IconButton icon={X} label="Close the travel log" onClick={onClose} />
      </header>
      <TokenTabs view={view} groupId={group?.id ?? null} onAddToken={onAddToken} />
      {own && <Travels key={group?.id} view={view} group={group} trips={own} />}
    </section>
  );
}

/** The party's tab; groups have theirs by id. */
const PARTY = 'party';

interface TokenTabsProps extends Pick<TravelLogProps, 'view' | 'onAddToken'> {
  groupId: string | null;
}

function TokenTabs({ view, groupId, onAddToken }: TokenTabsProps) {
  const { groups, party } = view;
  const partyName = usePartyName();
  return (
    <div className="trip-tokens">
      <Tabs
        label="Whose travel"
        value={groupId ?? PARTY}
        choices={[
          party
            ? { value: PARTY, label: partyName }
            : {
                value: PARTY,
                label: `${partyName} (not on the map)`,
                title: 'Not on the map yet: + Add party token places it',
              },
          ...groups.map(({ id, name }) => ({ value: id, label: name })),
        ]}
        onChange={(value) => useTravels.setState({ loggedId: value === PARTY ? null : value })}
      />
      <IconButton
        icon={Plus}
        label="+ Add party token"
        title="Another party token with its own trips (Party 2, Party 3…; rename it any time). The clock follows only the main party."
        onClick={onAddToken}
      />
    </div>
  );
}

interface TravelsProps {
  view: MapScreenView;
  /** Whose trips they are; null for the party. */
  group: TravelGroupView | null;
  trips: readonly TripView[];
}

function Travels({ view, group, trips }: TravelsProps) {
  const pickedId = useTravels((s) => s.tripId);
  const pick = (tripId: string | null) => useTravels.setState({ tripId });
  const [ticked, setTicked] = useState<readonly string[]>([]);
  const partyName = usePartyName();
  const shown = trips.filter(({ removed }) => !removed).reverse();
  const deleted = trips.filter(({ removed }) => removed);
  const underWay = group ? undefined : shown.find((trip) => isUnderWay(trip, view.party));
  return (
    <div className="side-body">
      <div className="btn-row">
        <DeleteTrips
          tripIds={shown.flatMap(({ id }) => (ticked.includes(id) ? [id] : []))}
          underWayId={underWay?.id}
          onDone={(tripIds) => {
            setTicked([]);
            if (pickedId && tripIds.includes(pickedId)) pick(null);
          }}
        />
        <TokenTools view={view} group={group} />
      </div>
      <p className="hint">
        {group
          ? `${group.name}’s travel. The clock stays when they move.`
          : `Each trip of ${inSentence(partyName)} is logged here. Only the main party token moves the clock.`}{' '}
        Click a trip to view its path on the map.
      </p>
      {shown.length === 0 ? (
        <p>
          No trips yet. Drag {group ? `${group.name}’s token` : 'the party token'} to start one.
        </p>
      ) : (
        <Trips trips={shown} pickedId={pickedId}>
          {(trip) => (
            <TripRow
              key={trip.id}
              trip={trip}
              isPicked={trip.id === pickedId}
              isUnderWay={trip === underWay}
              isTicked={ticked.includes(trip.id)}
              onTick={(isTicked) => {
                const others = ticked.filter((id) => id !== trip.id);
                setTicked(isTicked ? [...others, trip.id] : others);
              }}
              onPick={pick}
            />
          )}
        </Trips>
      )}
      {deleted.length > 0 && (
        <Fold label={`Deleted trips, in History (${deleted.length})`}>
          <div className="trips">
            <LongList label="Deleted trips" items={deleted} rowPx={TRIP_PX}>
              {(trip) => <DeletedTrip key={trip.id} trip={trip} />}
            </LongList>
          </div>
        </Fold>
      )}
    </div>
  );
}

interface TripsProps {
  trips: readonly TripView[];
  pickedId: string | null;
  children: (trip: TripView) => ReactNode;
}

/** The legs of the open trip stand between it and the next. */
function Trips({ trips, pickedId, children }: TripsProps) {
  const openAt = trips.findIndex(({ id, legs }) => id === pickedId && legs.length > 1);
  const [upToOpen, rest] =
    openAt < 0 ? [trips, []] : [trips.slice(0, openAt + 1), trips.slice(openAt + 1)];
  return (
    <div className="trips">
      <LongList label="Trips" items={upToOpen} rowPx={TRIP_PX}>
        {children}
      </LongList>
      {openAt >= 0 && <TripLegs legs={trips[openAt]!.legs} />}
      {rest.length > 0 && (
        <LongList label="Earlier trips" items={rest} rowPx={TRIP_PX}>
          {children}
        </LongList>
      )}
    </div>
  );
}

const inSentence = (partyName: string): string =>
  partyName.toLowerCase() === 'the party' ? 'the party' : partyName;

const isUnderWay = ({ legs }: TripView, party: PartyPlace | null): boolean =>
  legs.some(
    ({ departMin, arriveMin }) =>
      arriveMin === party?.road?.arriveMin && departMin === party.road.departMin,
  );

interface DeleteTripsProps {
  tripIds: string[];
  underWayId: string | undefined;
  onDone: (tripIds: string[]) => void;
}

function DeleteTrips({ tripIds, underWayId, onDone }: DeleteTripsProps) {
  const remove = async () => {
    if ((await act('trip:remove', { tripIds, removed: true })) !== undefined) onDone(tripIds);
  };
  return (
    <Button
      disabled={tripIds.length === 0}
      title={
        underWayId && tripIds.includes(underWayId)
          ? 'Cancels the trip under way: the party goes back to where they set out'
          : 'Deletes the ticked trips from the log; the clock and the party stay'
      }
      onClick={() => void remove()}
    >
      Delete{tripIds.length > 0 && ` (${tripIds.length})`}
    </Button>
  );
}

/** The name and the colour of the token whose trips are shown. */
function TokenTools({ view, group }: Omit<TravelsProps, 'trips'>) {
  const partyName = usePartyName();
  const partyColour = useWindow((s) => s.info?.partyColour ?? '');
  return (
    <>
      <Button
        onClick={() =>
          askTokenName(view, group?.id ?? null, group ? 'Rename the token' : 'Rename the party')
        }
      >
        Rename
      </Button>
      <ColourInput
        key={group?.id}
        label="Line colour"
        title={`${group?.name ?? partyName}’s colour on the map`}
        value={group ? groupColour(view, group.id) : partyColour}
        onCommit={(colour) =>
          group
            ? act('group:update', { groupId: group.id, colour })
            : act('campaign:update', { partyColour: colour })
        }
      />
      {group && (
        <Button
          look="danger"
          onClick={() => void act('group:update', { groupId: group.id, removed: true })}
        >
          Remove token
        </Button>
      )}
    </>
  );
}
