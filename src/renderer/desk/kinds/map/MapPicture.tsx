import { Button, Empty, useMenu, WindowTitle } from '@renderer/kit';
import { askImportMap } from '@renderer/places/MapAddedAsk';
import { MapSettingsDialog } from '@renderer/places/MapSettingsDialog';
import { NamedMap } from '@renderer/places/NamedMap';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import type { MapInfo } from '@shared/places/maps';
import { useState } from 'react';

/** The map that lies on the desk. */
export function MapPicture() {
  const desk = useAnswer('desk:view');
  if (!desk) return null;
  const { map, maps } = desk;
  if (map) return <ShownMap map={map} maps={maps} />;
  return (
    <Empty
      emblem="emblem-location"
      title="No map yet"
      actions={<Button onClick={() => void askImportMap()}>Import a map…</Button>}
    >
      Take a picture of your world, or of the town where it begins.
    </Empty>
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
    { label: 'Rename or remove this map…', onClick: () => setSetting(true) },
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
      <NamedMap map={map} />
      <MapSettingsDialog open={isSetting} onClose={() => setSetting(false)} map={map} />
    </>
  );
}
