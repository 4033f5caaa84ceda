import { Button, Dialog, DialogFoot, type MenuItem, openDialog } from '@renderer/kit';
import { openOnSetScale } from '@renderer/places/sheet/openOnSetScale';
import { showOnDesk } from '@renderer/places/sheet/showOnDesk';
import { ConfirmTravel } from '@renderer/places/travel/ConfirmTravel';
import { PathBar, PathDrawing, pathKeys } from '@renderer/places/travel/PathDrawing';
import { pathDraft } from '@renderer/places/travel/pathDraft';
import type { PendingMove } from '@renderer/places/travel/pendingMove';
import { RoadStrip } from '@renderer/places/travel/RoadStrip';
import { Travellers } from '@renderer/places/travel/Travellers';
import { askNewToken } from '@renderer/places/travel/tokenActions';
import { openTravels, proposeMove, useMoveOn, useTravels } from '@renderer/places/travel/travels';
import { useNewEstimate } from '@renderer/places/travel/useNewEstimate';
import { PartyElsewhere } from '@renderer/places/travel/WhereNow';
import { MapLine } from '@renderer/places/view/MapLine';
import { act, useWindow } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import { type KeyboardEvent, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { createStore } from 'zustand';

interface DeskTravelsProps {
  view: MapScreenView;
  hasRoute: boolean;
  hasLog: boolean;
  onLog: () => void;
}

/** The desk's map draws a way as long as there is one. */
const ALWAYS_THERE = { onEnd: () => {}, onGoOn: () => {} };

/** What the desk's map hears while a way is drawn on it. */
export function usePathOnMap(view: MapScreenView | undefined) {
  const isDrawing = useIsDrawing();
  const [pointer] = useState(() => createStore<{ at: Point | null }>(() => ({ at: null })));
  const mapId = view?.map.id;
  useLayoutEffect(() => {
    if (mapId) openTravels(mapId, 'desk');
  }, [mapId]);
  return {
    pointer,
    isDrawing,
    mapProps: isDrawing && {
      onMapClick: pathDraft.add,
      onMapHover: (at: Point | null) => pointer.setState({ at }),
      onKeyDown: (event: KeyboardEvent) =>
        view !== undefined && pathKeys(event, { view, ...ALWAYS_THERE }),
      noDoubleClickZoom: true,
    },
  };
}

/** Whether a way is drawn on the desk's own map. */
const useIsDrawing = () => useTravels((s) => s.draft !== null && s.move?.on === 'desk');

type Pointer = ReturnType<typeof usePathOnMap>['pointer'];

/** The tokens on the desk's map, and the way that is drawn for the party. */
export function TokensOnDesk({
  view,
  hasRoute,
  hasLog,
  onLog,
  pointer,
}: DeskTravelsProps & { pointer: Pointer }) {
  const isDrawing = useIsDrawing();
  const { map, party } = view;
  return (
    <>
      <Travellers
        on="desk"
        view={view}
        canMove={!isDrawing}
        hasRoute={hasRoute}
        hasLog={hasLog}
        onMove={(to, group) => startMove(view, to, group)}
        onLog={onLog}
      />
      {isDrawing && party && <PathDrawing map={map} start={[party.x, party.y]} pointer={pointer} />}
    </>
  );
}

interface PlanningOnDeskProps {
  view: MapScreenView;
  /** The map's place on the desk, over which the travel window lies. */
  area: HTMLElement;
}

/** The windows and bars of the party's travels. */
export function PlanningOnDesk({ view, area }: PlanningOnDeskProps) {
  const move = useMoveOn('desk');
  const isDrawing = useIsDrawing();
  useNewEstimate(view);
  const { map, party, partyMap } = view;
  if (map.kind === 'battle') return null;
  const desk = area.closest('.desk-view');
  const window = move && (
    <ConfirmTravel
      key={move.id}
      view={view}
      move={move}
      hidden={isDrawing}
      onSetScale={openOnSetScale}
    />
  );
  return (
    <>
      {isDrawing ? (
        <PathBar view={view} {...ALWAYS_THERE} />
      ) : (
        <RoadStrip mapId={map.id} party={party} />
      )}
      {partyMap && <PartyElsewhere mapId={map.id} partyMap={partyMap} showMap={showOnDesk} />}
      {!party && !partyMap && !move && (
        <MapLine>Right-click the map to place the party, or add another token.</MapLine>
      )}
      {window && (desk ? createPortal(window, desk) : window)}
    </>
  );
}

/** Without a scale nobody knows how far it is; only the first place of the party needs none. */
function startMove(view: MapScreenView, to: Point, group: PendingMove['group'] = null): void {
  if (!view.map.widthKm && (group || view.party))
    openDialog((onClose) => <NeedsScale onClose={onClose} />);
  else void proposeMove(view, to, group);
}

function NeedsScale({ onClose }: { onClose: () => void }) {
  return (
    <Dialog open title="Set the map’s distance first" kind="ask-box" onClose={onClose}>
      <p>
        To work out how far and how long a trip is, the map needs a scale: how many miles or
        kilometres it is across.
      </p>
      <p className="hint">
        The Map screen opens with the scale bar ready: stretch it over the map’s own scale bar or a
        road you know, type its length, then Save.
      </p>
      <DialogFoot>
        <Button onClick={onClose}>Not now</Button>
        <Button
          look="main"
          autoFocus
          onClick={() => {
            onClose();
            openOnSetScale();
          }}
        >
          Set the map scale
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

/** What a right-click on the desk's map offers. */
export function deskMapMenu(view: MapScreenView, point: Point): MenuItem[] {
  const { map, party, partyMap, groups } = view;
  const { goTo } = useWindow.getState();
  const [x, y] = point;
  const mapId = map.id;
  const options: MenuItem = {
    label: 'Map options (regions, scale…)',
    onClick: () => void goTo('map'),
  };
  if (map.kind === 'battle') return [options];
  return [
    partyMap
      ? {
          label: 'Move the party token here',
          hint: `From ${partyMap.name}: no travel, no time passes`,
          onClick: () => void act('party:toMap', { mapId, x, y }),
        }
      : {
          label: party ? 'Move the party here' : 'Place the party here',
          onClick: () => startMove(view, point),
        },
    ...groups.map(({ id, name }) => ({
      label: `Move ${name} here`,
      onClick: () => startMove(view, point, { id, name }),
    })),
    { label: 'Add a token here…', onClick: () => askNewToken(view, point) },
    'separator',
    options,
  ];
}
