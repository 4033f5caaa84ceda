import { Tool } from '@renderer/kit';
import { query, say, useWindow } from '@renderer/store/useWindow';
import type { BoardView } from '@shared/board/boards';
import type { MapInfo } from '@shared/places/maps';
import { Map as MapIcon } from 'lucide-react';
import type { MouseEvent } from 'react';
import { mapOfPicture, picturesOf } from '../canvas/content/mapPictures';
import { useCanvasStore } from '../canvas/useCanvas';

/** Shows a map in place of the cards; where several come into question, it asks which. */
export function MapViewTool() {
  const canvas = useCanvasStore();
  const choose = async ({ currentTarget }: MouseEvent) => {
    const { right: clientX, top: clientY } = currentTarget.getBoundingClientRect();
    const { view } = useWindow.getState();
    // A board that has just come doesn't know them yet.
    const maps = (await query('desk:view'))?.maps;
    if (!maps) return;
    const rows = offeredMaps(view!, maps).map(({ id, name }) => ({
      label: name,
      onClick: () => canvas.setState({ shownMapId: id }),
    }));
    const [first, ...others] = rows;
    if (!first) {
      say('No map yet: import one on the Map screen or add one as a background picture.', true);
    } else if (others.length === 0) {
      first.onClick();
    } else {
      canvas.getState().openMenu({ clientX, clientY }, rows);
    }
  };
  return (
    <Tool
      icon={MapIcon}
      title="Edit regions, the party token and travel on a map"
      onClick={(event) => void choose(event)}
    >
      Map view
    </Tool>
  );
}

/** The world maps that lie on this board, or else all there are. */
function offeredMaps(view: BoardView, maps: readonly MapInfo[]): readonly MapInfo[] {
  const worldMaps = maps.filter(({ kind }) => kind !== 'battle');
  const here = new Set(picturesOf(view).map(({ content }) => mapOfPicture(content, worldMaps)));
  const onBoard = worldMaps.filter((map) => here.has(map));
  return onBoard.length > 0 ? onBoard : worldMaps;
}
