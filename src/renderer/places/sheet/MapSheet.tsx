import { Candle } from '@renderer/calendar/Candle';
import { useLighting, useNight } from '@renderer/calendar/lighting';
import { ContextMenu, type MenuItem, SideMenu, useSidePanel } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import { finder } from '@shared/places/regionAt';
import { type ComponentType, type MouseEvent, useMemo, useRef, useState } from 'react';
import { createStore } from 'zustand';
import { roomForKey } from '../scale/ScaleKey';
import type { MapCamera } from '../view/MapCamera';
import { MapView } from '../view/MapView';
import { useCamera } from '../view/useCamera';
import { type MapMode, MapSheetContext, type MapSheetState, TOOL_GROUPS } from './mapPart';
import { mapParts } from './mapParts';

interface MapSheetProps {
  view: MapScreenView;
  mode: MapMode;
  setMode: (mode: MapMode) => void;
}

interface OpenMenu {
  x: number;
  y: number;
  items: MenuItem[];
}

/** One map with its tools, and the panel beside it. What it offers comes from its parts. */
export function MapSheet({ view, mode, setMode }: MapSheetProps) {
  const [pickedId, pick] = useState<string | null>(null);
  const [menu, setMenu] = useState<OpenMenu | null>(null);
  const keys = useRef<MapSheetState['keys']['current']>(null);
  const clicks = useRef<MapSheetState['clicks']['current']>(null);
  const camera = useRef<MapCamera>(null);
  const [pointer] = useState(() => createStore<{ at: Point | null }>(() => ({ at: null })));
  const regionAt = useRegionAt(view);
  const sheet = useMemo(
    () => ({ view, mode, setMode, pickedId, pick, regionAt, pointer, keys, clicks }),
    [view, mode, setMode, pickedId, regionAt, pointer],
  );
  const onClick = (point: Point) =>
    clicks.current ? clicks.current(point) : pick(regionAt(point)?.id ?? null);

  const openMenu = (event: MouseEvent) => {
    if (mode !== 'view' || !camera.current) return;
    const point = camera.current.toImage(event.clientX, event.clientY);
    const on = event.target as Element;
    const items = mapParts.flatMap((part) => part.menu?.(sheet, point, on) ?? []);
    if (items.length === 0) return;
    event.preventDefault();
    setMenu({ x: event.clientX, y: event.clientY, items });
  };

  return (
    <MapSheetContext value={sheet}>
      <div className="workspace">
        <Tools />
        <main className="map-main" data-mode={mode} aria-label="Map" onContextMenu={openMenu}>
          <MapView
            map={view.map}
            keepsView
            freeBelow={roomForKey(view.map)}
            layer={<Parts of="Layer" />}
            labels={<Parts of="Labels" />}
            onKeyDown={(event) => keys.current?.(event) ?? false}
            onMapClick={onClick}
            onMapHover={(at) => pointer.setState({ at })}
            noDoubleClickZoom={mode === 'draw'}
          >
            <CameraOut to={camera} />
            <Parts of="InFrame" />
            {mapParts.map(({ key, modes }) => {
              const Mode = modes?.[mode];
              return Mode && <Mode key={key} />;
            })}
          </MapView>
        </main>
        <Side />
      </div>
      {menu && <ContextMenu {...menu} label="Map" onClose={() => setMenu(null)} />}
    </MapSheetContext>
  );
}

function useRegionAt({ map, regions }: MapScreenView): MapSheetState['regionAt'] {
  const { width, height } = map;
  return useMemo(() => {
    const indexAt = finder(regions, width && height ? [width, height] : null);
    return (point) => regions[indexAt(point)];
  }, [regions, width, height]);
}

/** Hands the camera to the sheet, whose menus ask for the point under the pointer. */
function CameraOut({ to }: { to: { current: MapCamera | null } }) {
  to.current = useCamera();
  return null;
}

function Parts({ of }: { of: 'Layer' | 'Labels' | 'InFrame' | 'Side' }) {
  return mapParts.map((part) => {
    const Part = part[of];
    return Part && <Part key={part.key} />;
  });
}

function Tools() {
  const clockMin = useBoard((s) => s.info?.clockMin ?? 0);
  const isNight = useNight(clockMin);
  const [followsDay] = useLighting();
  return (
    <section className="tools" aria-label="Map tools">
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

function Side() {
  const { style, grip } = useSidePanel('map-side', 'right', 322, 260);
  return (
    <SideMenu label="Map details" className="side map-side" style={style} grip={grip}>
      <section className="map-help">
        <h2>Using the map</h2>
        <ul>
          {mapParts.map(({ key, help }) => help && <li key={key}>{help}</li>)}
          <li>Scroll to zoom, drag to move around, 0 fits the whole map.</li>
        </ul>
      </section>
      <Parts of="Side" />
    </SideMenu>
  );
}
