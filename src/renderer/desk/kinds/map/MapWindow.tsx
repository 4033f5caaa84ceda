import { Segments, WindowTitle, WindowTools } from '@renderer/kit';
import { late } from '@renderer/kit/late';
import type { MapLayers } from '@renderer/places/overlay/mapLayers';
import { useAnswer } from '@renderer/store/useAnswer';
import type { DeskWindowProps } from '../deskKind';
import { MapPicture } from './MapPicture';

// A desk that shows the map has no need of them.
const BoardInWindow = late(
  async () => (await import('@renderer/board/window/BoardInWindow')).BoardInWindow,
);
const TimelineInWindow = late(
  async () => (await import('@renderer/timeline/TimelineScreen')).TimelineInWindow,
);

const VIEWS = [
  { value: 'map', label: 'Map' },
  { value: 'board', label: 'Board' },
  { value: 'timeline', label: 'Timeline' },
] as const;
type View = (typeof VIEWS)[number]['value'];

interface MapFields {
  view: View | null;
  mapShow: MapLayers;
  travel: boolean;
}

/** The world in one window: as a map, as cards on the board, or as lanes of time. */
export function MapWindow({ fields, update }: DeskWindowProps<MapFields>) {
  const { mapShow, travel } = fields;
  const desk = useAnswer('desk:view');
  const view = fields.view ?? (desk && (desk.map ? 'map' : 'board'));
  if (!view) return null;
  return (
    <>
      <WindowTools>
        <Segments
          label="Show in this window"
          className="mini"
          value={view}
          choices={VIEWS}
          onChange={(view) => update({ view })}
        />
      </WindowTools>
      {view === 'map' && (
        <MapPicture
          layers={mapShow}
          setLayers={(mapShow) => update({ mapShow })}
          hasLog={travel}
          setLog={(travel) => update({ travel })}
        />
      )}
      {view === 'board' && (
        <>
          <WindowTitle isOnlyHeard>Board</WindowTitle>
          <BoardInWindow />
        </>
      )}
      {view === 'timeline' && (
        <>
          <WindowTitle isOnlyHeard>Timeline</WindowTitle>
          <TimelineInWindow />
        </>
      )}
    </>
  );
}
