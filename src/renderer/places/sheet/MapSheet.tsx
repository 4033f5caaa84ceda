import { Candle } from '@renderer/calendar/Candle';
import { useLighting, useNight } from '@renderer/calendar/lighting';
import { ContextMenu, type MenuItem, SideMenu, useSidePanel } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { useWindow } from '@renderer/store/useWindow';
import { formatClock } from '@shared/calendar/clock';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import { finder } from '@shared/places/regionAt';
import { type ComponentType, type MouseEvent, useCallback, useMemo, useRef, useState } from 'react';
import { createStore } from 'zustand';
import { namedRegion } from '../overlay/namedRegion';
import { useOutline } from '../regions/outline';
import { RegionPanel } from '../regions/RegionPanel';
import { roomForKey } from '../scale/ScaleKey';
import { useMoveOn, useTravels } from '../travel/travels';
import type { MapCamera } from '../view/MapCamera';
import { MapView } from '../view/MapView';
import { MissingPicture } from '../view/MissingPicture';
import { CameraOut } from '../view/useCamera';
import {
  type MapMode,
  MapSheetContext,
  type MapSheetState,
  type SidePage,
  TOOL_GROUPS,
  useMapSheet,
} from './mapPart';
import { mapParts } from './mapParts';
import { takeScaleAsk } from './openOnSetScale';
import { PlaceSheet, ShowParty } from './PlaceSheet';
import { showOnDesk } from './showOnDesk';

interface OpenMenu {
  x: number;
  y: number;
  items: MenuItem[];
}

interface MapSheetProps {
  view: MapScreenView;
  /** Where the sheet stands, another map takes its place. */
  showMap?: MapSheetState['showMap'];
}

/** One map with its tools, and the panel beside it. What it offers comes from its parts. */
export function MapSheet({ view, showMap = showOnDesk }: MapSheetProps) {
  const [unfinished] = useState(() => unfinishedOn(view));
  const [mode, setMode] = useState<MapMode>(() =>
    takeScaleAsk() ? 'scale' : (unfinished?.mode ?? 'view'),
  );
  const [picked, pick] = useState(() => unfinished?.regionId ?? firstPick());
  const pickedId = picked === undefined ? partyRegion(view) : picked;
  const [page, turnTo] = useState<SidePage>('place');
  const choose = useCallback((regionId: string | null) => {
    pick(regionId);
    if (regionId) turnTo('place');
  }, []);
  // The window of a planned move takes the place of the panel beside the map.
  const isPlanning = useMoveOn('sheet') !== null;
  const [menu, setMenu] = useState<OpenMenu | null>(null);
  const keys = useRef<MapSheetState['keys']['current']>(null);
  const clicks = useRef<MapSheetState['clicks']['current']>(null);
  const camera = useRef<MapCamera>(null);
  const [pointer] = useState(() => createStore<{ at: Point | null }>(() => ({ at: null })));
  const regionAt = useRegionAt(view);
  const sheet = useMemo(
    () => ({
      view,
      mode,
      setMode,
      pickedId,
      pick: choose,
      showMap,
      page,
      turnTo,
      regionAt,
      pointer,
      keys,
      clicks,
    }),
    [view, mode, pickedId, choose, showMap, page, regionAt, pointer],
  );
  const onClick = (point: Point) =>
    clicks.current ? clicks.current(point) : choose(regionAt(point)?.id ?? null);

  const openMenu = (event: MouseEvent) => {
    if (!camera.current) return;
    const point = camera.current.toImage(event.clientX, event.clientY);
    const on = event.target as Element;
    const spot = namedRegion(view, on) ?? { point, region: regionAt(point) };
    const items = mapParts.flatMap(({ menu, modeMenus }) =>
      mode === 'view' ? (menu?.(sheet, spot, on) ?? []) : (modeMenus?.[mode]?.(point, on) ?? []),
    );
    if (items.length === 0) return;
    event.preventDefault();
    setMenu({ x: event.clientX, y: event.clientY, items });
  };

  return (
    <MapSheetContext value={sheet}>
      <div className="workspace">
        {!phoneLayout && <Tools />}
        <main className="map-main" data-mode={mode} aria-label="Map" onContextMenu={openMenu}>
          <MapView
            map={view.map}
            keepsView
            freeBelow={roomForKey(view.map)}
            party={view.party}
            layer={<Parts of="Layer" />}
            labels={<Parts of="Labels" />}
            withoutPicture={<MissingPicture mapId={view.map.id} />}
            onKeyDown={(event) => keys.current?.(event) ?? false}
            onMapClick={onClick}
            onMapHover={(at) => pointer.setState({ at })}
            noDoubleClickZoom={mode === 'draw' || mode === 'path'}
          >
            <CameraOut to={camera} />
            <Parts of="InFrame" />
            {mapParts.map(({ key, modes }) => {
              const Mode = modes?.[mode];
              return Mode && <Mode key={key} />;
            })}
          </MapView>
          {phoneLayout && <ShowParty camera={camera} />}
        </main>
        {phoneLayout ? (
          <PlaceSheet />
        ) : (
          !(isPlanning && page === 'place') && <Side asked={page === 'place' ? picked : page} />
        )}
      </div>
      {menu && <ContextMenu {...menu} label="Map" onClose={() => setMenu(null)} />}
    </MapSheetContext>
  );
}

/** Whoever left the map while drawing on it goes on there. */
function unfinishedOn({ map }: MapScreenView): { mode: MapMode; regionId?: string | null } | null {
  // Who comes to see a place sees it; the tool takes up what was drawn.
  if (useWindow.getState().mapFocusId) return null;
  const { mapId, draft, move } = useTravels.getState();
  if (mapId === map.id && draft && move?.on === 'sheet') return { mode: 'path' };
  const { of, past } = useOutline.getState();
  if (of?.mapId !== map.id || past.length === 0) return null;
  return { mode: of.regionId ? 'edit' : 'draw', regionId: of.regionId };
}

/** Nothing, unless another screen asks for a place: that is chosen once the map has it in sight. */
const firstPick = (): string | null | undefined =>
  useWindow.getState().mapFocusId ? null : undefined;

/** Until a place is chosen, the panel goes with the party. */
function partyRegion({ regions, party }: MapScreenView): string | null {
  if (!party) return null;
  return regions.find(({ locationId }) => locationId === party.locationId)?.id ?? null;
}

function useRegionAt({ map, regions }: MapScreenView): MapSheetState['regionAt'] {
  const { width, height } = map;
  return useMemo(() => {
    const indexAt = finder(regions, width && height ? [width, height] : null);
    return (point) => regions[indexAt(point)];
  }, [regions, width, height]);
}

function Parts({ of }: { of: 'Layer' | 'Labels' | 'InFrame' | 'Side' }) {
  return mapParts.map((part) => {
    const Part = part[of];
    return Part && <Part key={part.key} />;
  });
}

function Tools() {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const isNight = useNight(clockMin);
  const [followsDay] = useLighting();
  return (
    <section className="tools map-tools" aria-label="Map tools">
      {TOOL_GROUPS.map((group) => {
        const tools = mapParts.flatMap(({ key, tools }) => {
          const Tool: ComponentType | undefined = tools?.[group];
          return Tool ? [<Tool key={key} />] : [];
        });
        return (
          tools.length > 0 && (
            <div key={group} className="tool-group">
              <h3>{group}</h3>
              {tools}
            </div>
          )
        );
      })}
      <Candle lit={isNight || !followsDay} />
    </section>
  );
}

/** Whoever chooses a place, or opens the log, sees it also where the panel is folded away. */
function Side({ asked }: { asked: string | null | undefined }) {
  const { view, pickedId, page } = useMapSheet();
  const region = view.regions.find(({ id }) => id === pickedId);
  const { style, grip } = useSidePanel('map-side', 'right', 322, 260);
  const Page = mapParts.find(({ pages }) => pages?.[page])?.pages?.[page];
  return (
    <SideMenu label="Map details" className="side map-side" {...{ style, grip, asked }}>
      {Page && <Page />}
      {!Page && (region ? <RegionPanel key={region.id} region={region} /> : <MapHelp />)}
      {!Page && <Parts of="Side" />}
    </SideMenu>
  );
}

function MapHelp() {
  const { view } = useMapSheet();
  const clockMin = useWindow((s) => s.info?.clockMin);
  const now = clockMin === undefined ? 'the current time' : formatClock(clockMin);
  return (
    <section className="map-help">
      <h2>Using the map</h2>
      <ul>
        <li>Click a region to see who and what is there at {now}.</li>
        {mapParts.map(({ key, help }) => {
          const text = typeof help === 'function' ? help(view) : help;
          return text && <li key={key}>{text}</li>;
        })}
        <li>Scroll to zoom, drag to move around, 0 fits the whole map.</li>
      </ul>
      {view.regions.length === 0 && <p className="hint">No regions on this map yet.</p>}
    </section>
  );
}
