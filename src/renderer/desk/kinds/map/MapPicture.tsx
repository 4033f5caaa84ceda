import { Button, useMenu, WindowTitle, WindowTools } from '@renderer/kit';
import { askImportMap } from '@renderer/places/MapAddedAsk';
import { mapChoice, NoMap } from '@renderer/places/MapScreen';
import { MapSettingsDialog } from '@renderer/places/MapSettingsDialog';
import { type MapLayers, mapLayersMenu } from '@renderer/places/overlay/mapLayers';
import { RegionAreas } from '@renderer/places/overlay/RegionAreas';
import { RegionLabels } from '@renderer/places/overlay/RegionLabels';
import { RegionMarks } from '@renderer/places/overlay/RegionMarks';
import { GridLines } from '@renderer/places/scale/GridLines';
import { roomForKey, ScaleKey } from '@renderer/places/scale/ScaleKey';
import { MapView } from '@renderer/places/view/MapView';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import type { MapInfo } from '@shared/places/maps';
import { useState } from 'react';

interface MapPictureProps {
  layers: MapLayers;
  setLayers: (layers: MapLayers) => void;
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

function ShownMap({ map, maps, layers, setLayers }: ShownMapProps) {
  const view = useAnswer('mapscreen:view', { mapId: map.id });
  const [isSetting, setSetting] = useState(false);
  const importAnother = { label: 'Import another map…', onClick: () => void askImportMap() };
  const choice = useMenu('Maps', () => [
    ...mapChoice(map.id, maps),
    'separator',
    { label: 'Rename or remove this map…', onClick: () => setSetting(true) },
    importAnother,
  ]);
  const options = useMenu('Map options', () => [
    { label: 'Show on the map', items: mapLayersMenu(layers, setLayers) },
    'separator',
    {
      label: 'Map options (regions, scale)…',
      onClick: () => void useBoard.getState().goTo('map'),
    },
    importAnother,
  ]);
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
      <div className="map-main">
        <MapView
          key={map.id}
          map={map}
          keepsView
          freeBelow={layers.ruler ? roomForKey(map) : 0}
          layer={
            <>
              {view && layers.regions && <RegionAreas view={view} />}
              <GridLines map={map} />
            </>
          }
          labels={
            view && (
              <>
                {layers.markers && <RegionMarks regions={view.regions} />}
                {layers.names && (
                  <RegionLabels
                    view={view}
                    occupants={layers.occupants}
                    buildings={layers.buildings}
                    action="Open the sheet"
                    onPick={({ locationId }) => void useBoard.getState().openSheet(locationId)}
                  />
                )}
              </>
            )
          }
        >
          {layers.ruler && <ScaleKey map={map} />}
        </MapView>
      </div>
      <MapSettingsDialog open={isSetting} onClose={() => setSetting(false)} map={map} />
    </>
  );
}
