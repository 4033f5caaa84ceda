import { CompassProp } from '@renderer/calendar/props';
import { Button, type MenuItem, ScreenFrame, ScreenHeader, useMenu } from '@renderer/kit';
import { webLabel } from '@renderer/store/site';
import { useAnswer, useAnswerOrFailure } from '@renderer/store/useAnswer';
import { act, query } from '@renderer/store/useWindow';
import type { MapInfo } from '@shared/places/maps';
import { useState } from 'react';
import { askImportMap } from './askImportMap';
import { EmptyScene } from './firstSteps/EmptyScene';
import { newMap } from './guidePlace';
import { MapSettingsDialog } from './MapSettingsDialog';
import { MapSheet } from './sheet/MapSheet';
import { showOnDesk } from './sheet/showOnDesk';
import { openDrawWorld } from './worldDrawing/openDrawWorld';

/** The maps of the campaign, one at a time. */
export function MapScreen() {
  const desk = useAnswer('desk:view');
  return (
    <ScreenFrame>
      {desk?.map ? (
        <ShownMap map={desk.map} maps={desk.maps} />
      ) : (
        <>
          <ScreenHeader title="The map">
            <NewMap />
          </ScreenHeader>
          <main className="workspace map-none" aria-label="Map">
            {desk && <NoMap />}
          </main>
        </>
      )}
    </ScreenFrame>
  );
}

function ShownMap({ map, maps }: { map: MapInfo; maps: MapInfo[] }) {
  const { answer: view, failure } = useAnswerOrFailure('mapscreen:view', { mapId: map.id });
  const [isSetting, setSetting] = useState(false);
  const choice = useMenu('Maps', () => mapChoice(map.id, maps));
  const more = useMenu('More', () => [
    { label: 'Rename or remove…', onClick: () => setSetting(true) },
    {
      label: 'New picture for this map…',
      hint: 'What lies on the map stays in place',
      onClick: () => void act('map:reimport', { mapId: map.id }),
    },
    {
      label: webLabel('Open maps folder'),
      onClick: () => void query('campaign:openFolder', { sub: 'maps' }),
    },
  ]);
  return (
    <>
      <ScreenHeader
        title={
          <h1 className="screen-title">
            <button
              type="button"
              className="map-choice"
              title="Show another map"
              {...choice.button}
            >
              {map.name}
              <span aria-hidden="true">▾</span>
            </button>
          </h1>
        }
      >
        <NewMap />
        <Button look="bar" aria-label="More about this map" {...more.button}>
          ⋯
        </Button>
      </ScreenHeader>
      {choice.menu}
      {more.menu}
      {view ? (
        <MapSheet key={map.id} view={view} />
      ) : (
        <main className="workspace map-none" aria-label="Map">
          {failure ? <p>{failure}</p> : <Unrolling />}
        </main>
      )}
      <MapSettingsDialog open={isSetting} onClose={() => setSetting(false)} map={map} />
    </>
  );
}

/** What lies on the table until the map does. */
export const Unrolling = () => (
  <>
    <CompassProp />
    <p>Unrolling the map…</p>
  </>
);

/** The world maps, then the battle maps. */
export function mapChoice(shownId: string, maps: readonly MapInfo[]): MenuItem[] {
  const rows = (kind: MapInfo['kind']) =>
    maps
      .filter((map) => map.kind === kind)
      .map(({ id, name }) => ({
        label: name,
        checked: id === shownId,
        mark: kind === 'battle' ? 'battle map' : undefined,
        onClick: () => showOnDesk(id),
      }));
  return [...rows('world'), 'separator', ...rows('battle')];
}

function NewMap() {
  return (
    <Button
      look="bar"
      title="Import a picture, create a world map here, or have an AI service draw one"
      onClick={() => void newMap()}
    >
      New map
    </Button>
  );
}

export function NoMap() {
  return (
    <EmptyScene kind="map">
      <Button look="main" onClick={() => void askImportMap()}>
        Import a map
      </Button>
      <Button onClick={() => void newMap(true)}>Create a world map</Button>
      <Button onClick={openDrawWorld}>Draw one with AI</Button>
    </EmptyScene>
  );
}
