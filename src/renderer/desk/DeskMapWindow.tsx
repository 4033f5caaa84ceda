import { Button, Empty, useMenu } from '@renderer/kit';
import { askImportMap } from '@renderer/places/MapAddedAsk';
import { MapSettingsDialog } from '@renderer/places/MapSettingsDialog';
import { assetUrl } from '@renderer/store/assetUrl';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import type { MapInfo } from '@shared/places/maps';
import { LARGEST_SHOWN_PX } from '@shared/store/assets';
import { useState } from 'react';
import { DeskWindow } from './DeskWindow';

export function DeskMapWindow() {
  const desk = useAnswer('desk:view');
  if (!desk) return null;
  const { map, maps } = desk;
  if (map) return <ShownMap map={map} maps={maps} />;
  return (
    <DeskWindow title="Map" kind="map">
      <Empty
        emblem="emblem-location"
        title="No map yet"
        actions={<Button onClick={() => void askImportMap()}>Import a map…</Button>}
      >
        Take a picture of your world, or of the town where it begins.
      </Empty>
    </DeskWindow>
  );
}

function ShownMap({ map, maps }: { map: MapInfo; maps: MapInfo[] }) {
  const [isSetting, setSetting] = useState(false);
  const { button, menu } = useMenu('Maps', () => [
    ...maps.map(({ id, name }) => ({
      label: name,
      checked: id === map.id,
      onClick: () => void useBoard.getState().act('map:setActive', { mapId: id }),
    })),
    'separator',
    { label: 'Import a map…', onClick: () => void askImportMap() },
    { label: 'Rename or remove…', onClick: () => setSetting(true) },
  ]);
  return (
    <DeskWindow
      title={map.name}
      kind="map"
      bar={
        <h2 className="dw-title">
          <button type="button" className="dw-tool strong" title="Show another map" {...button}>
            {map.name} ▾
          </button>
        </h2>
      }
    >
      <div className="map-view">
        <img src={assetUrl(map.url, LARGEST_SHOWN_PX)} alt={`Map of ${map.name}`} />
      </div>
      {menu}
      <MapSettingsDialog open={isSetting} onClose={() => setSetting(false)} map={map} />
    </DeskWindow>
  );
}
