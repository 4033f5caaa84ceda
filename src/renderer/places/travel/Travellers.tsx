import { ContextMenu, type MenuItem } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { act, useWindow } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import type { PartyPlace } from '@shared/places/travel/travel';
import { type MouseEvent, useState } from 'react';
import { onMap } from '../view/useCamera';
import { PendingWay } from './PendingWay';
import type { PendingMove, Surface } from './pendingMove';
import { GroupToken, PartyToken, PcToken } from './Tokens';
import { TripStops } from './TripStops';
import { askTokenName, usePartyName } from './tokenActions';
import { groupColour } from './tokenColours';
import { proposeMove, useMoveOn, useTravels } from './travels';
import { useWalk } from './useWalk';
import { Midnights, Way } from './Way';

interface TravellersProps {
  on: Surface;
  view: MapScreenView;
  /** The tokens can be dragged. */
  canMove: boolean;
  /** The party's road, while it is under way. */
  hasRoute?: boolean;
  /** The trip that is chosen in the log shows its stops. */
  hasLog: boolean;
  /** A token was put down; without it, the move is proposed at once. */
  onMove?: (to: Point, group: PendingMove['group']) => void;
  /** Opens the log, which then shows the trips of that token. */
  onLog: () => void;
}

/** Everybody who is on the map on their own feet, and the ways they go. */
export function Travellers({
  on,
  view,
  canMove,
  hasRoute = true,
  hasLog,
  onMove = (to, group) => void proposeMove(view, to, group),
  onLog,
}: TravellersProps) {
  const { map, party, groups, pcs } = view;
  const move = useMoveOn(on);
  const name = usePartyName();
  const colour = useWindow((s) => s.info?.partyColour);
  const { openMenu, menu } = useTokenMenu(view, onLog);
  if (map.kind === 'battle') return null;

  const waits = (groupId: string | null): Point | null =>
    canMove && move && (move.group?.id ?? null) === groupId ? move.to : null;
  const mover = move?.group ? groups.find(({ id }) => id === move.group!.id) : party;
  return (
    <>
      {canMove && move && mover && (
        <PendingWay
          view={view}
          from={[mover.x, mover.y]}
          colour={move.group ? groupColour(view, move.group.id) : colour}
        />
      )}
      {hasLog && <TripStops view={view} />}
      {pcs.map(({ entityId, name, split }) =>
        split?.mapId === map.id ? (
          <PcToken
            key={entityId}
            name={name}
            at={[split.x, split.y]}
            onDrop={
              canMove
                ? ([x, y]) => void act('pc:move', { entityId, mapId: map.id, x, y })
                : undefined
            }
          />
        ) : null,
      )}
      {groups.map(({ id, name, x, y }) => (
        <GroupToken
          key={id}
          name={name}
          colour={groupColour(view, id)}
          at={[x, y]}
          waitsAt={waits(id)}
          onDrop={canMove && !phoneLayout ? (point) => onMove(point, { id, name }) : undefined}
          onContextMenu={canMove ? (event) => openMenu(event, id) : undefined}
        />
      ))}
      {party && (
        <Party
          view={view}
          party={party}
          hasRoute={hasRoute}
          name={name}
          colour={colour}
          waitsAt={waits(null)}
          onDrop={canMove && !phoneLayout ? (point) => onMove(point, null) : undefined}
          onContextMenu={canMove ? (event) => openMenu(event, null) : undefined}
        />
      )}
      {!party && waits(null) && <PartyToken name={name} face={view.face} at={waits(null)!} />}
      {menu}
    </>
  );
}

interface PartyProps {
  view: MapScreenView;
  party: PartyPlace;
  hasRoute: boolean;
  name: string;
  colour: string | undefined;
  waitsAt: Point | null;
  onDrop?: (point: Point) => void;
  onContextMenu?: (event: MouseEvent) => void;
}

function Party({ view, party, hasRoute, colour, ...token }: PartyProps) {
  const { at, road, share } = useWalk(party);
  return (
    <>
      {road && hasRoute && !token.waitsAt && (
        <>
          <Way map={view.map} path={road.path} share={share} colour={colour} />
          <i className="way-end is-start" style={onMap(road.path[0]!)} />
          <i className="way-end" style={onMap(road.path.at(-1)!)} />
          <Midnights
            path={road.path}
            departMin={road.departMin}
            minutes={road.arriveMin - road.departMin}
            rests={road.rests}
          />
        </>
      )}
      <PartyToken at={at} face={view.face} {...token} />
    </>
  );
}

/** The party's id is null here. */
function useTokenMenu(view: MapScreenView, onLog: TravellersProps['onLog']) {
  const [open, setOpen] = useState<{ x: number; y: number; items: MenuItem[] } | null>(null);
  const items = (id: string | null): MenuItem[] => [
    {
      label: 'Rename…',
      onClick: () => askTokenName(view, id),
    },
    {
      label: 'Travel log',
      hint: 'Its trips, colour and settings',
      onClick: () => {
        // The party's latest trip lies on the map at once, with its stops.
        useTravels.setState({ loggedId: id, tripId: id ? null : view.lastTripId });
        onLog();
      },
    },
    ...(id
      ? [
          {
            label: 'Delete token',
            hint: 'To History; Undo brings it back',
            danger: true,
            onClick: () => void act('group:update', { groupId: id, removed: true }),
          },
        ]
      : []),
  ];
  const openMenu = (event: MouseEvent, id: string | null) => {
    event.preventDefault();
    event.stopPropagation();
    setOpen({ x: event.clientX, y: event.clientY, items: items(id) });
  };
  const menu = open && <ContextMenu {...open} label="Token" onClose={() => setOpen(null)} />;
  return { openMenu, menu };
}
