import { Button, Empty } from '@renderer/kit';
import { assetUrl } from '@renderer/shell/assetUrl';
import { MapSettingsDialog } from '@renderer/shell/settings/MapSettingsDialog';
import { useBoard } from '@renderer/shell/useBoard';
import type { MapInfo } from '@shared/places/maps';
import { useState } from 'react';
import { DeskWindow } from './DeskWindow';

export function DeskMapWindow({ map }: { map: MapInfo | null }) {
  const [isSetting, setSetting] = useState(false);
  if (!map) {
    return (
      <DeskWindow title="Map" kind="map">
        <Empty
          emblem="emblem-location"
          title="No map yet"
          actions={
            <Button onClick={() => void useBoard.getState().act('map:importDialog')}>
              Import a map…
            </Button>
          }
        >
          Take a picture of your world, or of the town where it begins.
        </Empty>
      </DeskWindow>
    );
  }
  return (
    <DeskWindow
      title={map.name}
      kind="map"
      tools={
        <button type="button" className="dw-tool" onClick={() => setSetting(true)}>
          Rename…
        </button>
      }
    >
      <div className="map-view">
        <img src={assetUrl(map.url)} alt={`Map of ${map.name}`} />
      </div>
      <MapSettingsDialog open={isSetting} onClose={() => setSetting(false)} map={map} />
    </DeskWindow>
  );
}
