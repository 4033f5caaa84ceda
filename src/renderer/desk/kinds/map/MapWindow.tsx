import { BoardInWindow } from '@renderer/board/window/BoardInWindow';
import { Segments, WindowTitle, WindowTools } from '@renderer/kit';
import { TimelineInWindow } from '@renderer/timeline/TimelineScreen';
import type { DeskWindowProps } from '../deskKind';
import { MapPicture } from './MapPicture';

const VIEWS = [
  { value: 'map', label: 'Map' },
  { value: 'board', label: 'Board' },
  { value: 'timeline', label: 'Timeline' },
] as const;
type View = (typeof VIEWS)[number]['value'];

/** The world in one window: as a map, as cards on the board, or as lanes of time. */
export function MapWindow({ fields: { view }, update }: DeskWindowProps<{ view: View }>) {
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
      {view === 'map' && <MapPicture />}
      {view === 'board' && (
        <>
          <WindowTitle>Board</WindowTitle>
          <BoardInWindow />
        </>
      )}
      {view === 'timeline' && (
        <>
          <WindowTitle>Timeline</WindowTitle>
          <TimelineInWindow />
        </>
      )}
    </>
  );
}
