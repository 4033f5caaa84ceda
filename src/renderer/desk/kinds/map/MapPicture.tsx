import {
  Button,
  ContextMenu,
  type MenuItem,
  openDialog,
  useMenu,
  WindowTitle,
  WindowTools,
} from '@renderer/kit';
import { askImportMap } from '@renderer/places/askImportMap';
import { mapChoice, NoMap } from '@renderer/places/MapScreen';
import { MapSettingsDialog } from '@renderer/places/MapSettingsDialog';
import { type MapLayers, mapLayersMenu } from '@renderer/places/overlay/mapLayers';
import { namedRegion } from '@renderer/places/overlay/namedRegion';
import { RegionAreas } from '@renderer/places/overlay/RegionAreas';
import { RegionLabels } from '@renderer/places/overlay/RegionLabels';
import { RegionMarks } from '@renderer/places/overlay/RegionMarks';
import { GridLines } from '@renderer/places/scale/GridLines';
import { roomForKey, ScaleKey } from '@renderer/places/scale/ScaleKey';
import { pathDraft } from '@renderer/places/travel/pathDraft';
import { TravelLog } from '@renderer/places/travel/TravelLog';
import { addPartyToken } from '@renderer/places/travel/tokenActions';
import type { MapCamera } from '@renderer/places/view/MapCamera';
import { MapView } from '@renderer/places/view/MapView';
import { MissingPicture } from '@renderer/places/view/MissingPicture';
import { CameraOut } from '@renderer/places/view/useCamera';
import { useAnswer } from '@renderer/store/useAnswer';
import { say, useWindow } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { MapInfo } from '@shared/places/maps';
import { type MouseEvent, useRef, useState } from 'react';
import { deskMapMenu, PlanningOnDesk, TokensOnDesk, usePathOnMap } from './DeskTravels';

interface MapPictureProps {
  layers: MapLayers;
  setLayers: (layers: MapLayers) => void;
  /** The travel log lies beside the map. */
  hasLog: boolean;
  setLog: (isOpen: boolean) => void;
}

/** The map that lies on the desk. */
export function MapPicture(props: MapPictureProps) {
  const desk = useAnswer('desk:view');
  if (!desk) return null;
  const { map, maps } = desk;
  return map ? <ShownMap map={map} maps={maps} {...props} /> : <NoMap />;
}

interface ShownMapProps extends MapPictureProps {
  map: MapInfo;
  maps: MapInfo[];
}

function ShownMap({ map, maps, layers, setLayers, hasLog, setLog }: ShownMapProps) {
  const view = useAnswer('mapscreen:view', { mapId: map.id });
  // A travel window that is open from before would lose what is typed if it first stood in the map.
  const [area, setArea] = useState<HTMLElement | null>(null);
  const camera = useRef<MapCamera>(null);
  const [menu, setMenu] = useState<{ x: number; y: number; items: MenuItem[] } | null>(null);
  const { pointer, isDrawing, mapProps } = usePathOnMap(view);
  const isWorld = map.kind === 'world';
  const importAnother = { label: 'Import another map…', onClick: () => void askImportMap() };
  const choice = useMenu('Maps', () => [
    ...mapChoice(map.id, maps),
    'separator',
    {
      label: 'Rename or remove this map…',
      onClick: () =>
        openDialog((onClose) => <MapSettingsDialog open onClose={onClose} map={map} />),
    },
    importAnother,
  ]);
  const options = useMenu('Map options', () => [
    { label: 'Show on the map', items: mapLayersMenu(layers, setLayers) },
    ...(isWorld
      ? [
          {
            label: 'Travel log',
            checked: hasLog,
            hint: 'Each token’s trips: new, end, rename, delete',
            onClick: () => setLog(!hasLog),
          },
        ]
      : []),
    'separator',
    {
      label: 'Map options (regions, scale)…',
      onClick: () => void useWindow.getState().goTo('map'),
    },
    importAnother,
  ]);
  const openMenu = (event: MouseEvent) => {
    if (!view || !camera.current || (event.target as Element).closest('.scale-key')) return;
    event.preventDefault();
    if (isDrawing) return pathDraft.finish();
    const { clientX: x, clientY: y } = event;
    const point = namedRegion(view, event.target as Element)?.point ?? camera.current.toImage(x, y);
    setMenu({ x, y, items: deskMapMenu(view, point) });
  };
  return (
    <>
      <WindowTitle>
        <Button look="bar" title="Switch map, rename or remove it" {...choice.button}>
          {map.name} ▾
        </Button>
        {choice.menu}
      </WindowTitle>
      <WindowTools>
        <Button look="bar" title="What the map shows, and its options" {...options.button}>
          Options ▾
        </Button>
        {options.menu}
      </WindowTools>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: by keys, the Map screen offers the same */}
      <div
        ref={setArea}
        className="map-main"
        data-mode={isDrawing ? 'path' : 'view'}
        onContextMenu={openMenu}
      >
        <MapView
          key={map.id}
          map={map}
          keepsView
          freeBelow={layers.ruler ? roomForKey(map) : 0}
          party={view?.party}
          layer={
            <>
              {view && layers.regions && <RegionAreas view={view} />}
              <GridLines map={map} />
            </>
          }
          {...mapProps}
          withoutPicture={<MissingPicture mapId={map.id} />}
          labels={
            view && (
              <>
                {layers.markers && <RegionMarks regions={view.regions} />}
                {layers.names && (
                  <RegionLabels
                    view={view}
                    occupants={layers.occupants}
                    buildings={layers.buildings}
                    hasTokens={layers.tokens}
                    action="Open the sheet"
                    onPick={({ locationId }) => void useWindow.getState().openSheet(locationId)}
                  />
                )}
                {layers.tokens && (
                  <TokensOnDesk
                    {...{ view, pointer, hasLog }}
                    hasRoute={layers.route}
                    onLog={() => setLog(true)}
                  />
                )}
              </>
            )
          }
        >
          <CameraOut to={camera} />
          {layers.ruler && <ScaleKey map={map} />}
          {view && area && <PlanningOnDesk view={view} area={area} />}
        </MapView>
        {view && isWorld && hasLog && (
          <TravelLog view={view} onAddToken={() => addToken(view)} onClose={() => setLog(false)} />
        )}
      </div>
      {menu && <ContextMenu {...menu} label="Map" onClose={() => setMenu(null)} />}
    </>
  );
}

/** Where the party begins is shown on the map: no trip leads there. */
const addToken = (view: MapScreenView): void =>
  view.party
    ? void addPartyToken(view)
    : say('Right-click where the party is, and choose “Place the party here”.');
