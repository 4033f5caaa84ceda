import { Button, useMenu, WindowTitle } from '@renderer/kit';
import { askImportMap } from '@renderer/places/MapAddedAsk';
import { mapChoice, NoMap } from '@renderer/places/MapScreen';
import { MapSettingsDialog } from '@renderer/places/MapSettingsDialog';
import { GridLines } from '@renderer/places/scale/GridLines';
import { roomForKey, ScaleKey } from '@renderer/places/scale/ScaleKey';
import { MapView } from '@renderer/places/view/MapView';
import { PlaceNames } from '@renderer/places/view/PlaceNames';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import type { MapInfo } from '@shared/places/maps';
import { useState } from 'react';

/** The map that lies on the desk. */
export function MapPicture() {
  const desk = useAnswer('desk:view');
  if (!desk) return null;
  const { map, maps } = desk;
  return map ? <ShownMap map={map} maps={maps} /> : <NoMap />;
}

function ShownMap({ map, maps }: { map: MapInfo; maps: MapInfo[] }) {
  const regions = useAnswer('mapscreen:view', { mapId: map.id })?.regions ?? [];
  const [isSetting, setSetting] = useState(false);
  const { button, menu } = useMenu('Maps', () => [
    ...mapChoice(map.id, maps),
    'separator',
    { label: 'Rename or remove this map…', onClick: () => setSetting(true) },
    {
      label: 'Scale, grid and picture…',
      onClick: () => void useBoard.getState().goTo('map'),
    },
    { label: 'Import another map…', onClick: () => void askImportMap() },
  ]);
  return (
    <>
      <WindowTitle>
        <Button look="bar" title="Switch map, rename or remove it" {...button}>
          {map.name} ▾
        </Button>
        {menu}
      </WindowTitle>
      <div className="map-main">
        <MapView
          key={map.id}
          map={map}
          keepsView
          freeBelow={roomForKey(map)}
          layer={<GridLines map={map} />}
          labels={<PlaceNames regions={regions} />}
        >
          <ScaleKey map={map} />
        </MapView>
      </div>
      <MapSettingsDialog open={isSetting} onClose={() => setSetting(false)} map={map} />
    </>
  );
}
