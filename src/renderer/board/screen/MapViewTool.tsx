import { Tool } from '@renderer/kit';
import { say, useWindow } from '@renderer/store/useWindow';
import type { BoardView } from '@shared/board/boards';
import type { MapInfo } from '@shared/places/maps';
import { Map as MapIcon } from 'lucide-react';
import type { MouseEvent } from 'react';
import { mapOfPicture, picturesOf } from '../canvas/content/mapPictures';
import { useCanvasStore } from '../canvas/useCanvas';

/** Shows a map in place of the cards; where several come into question, it asks which. */
export function MapViewTool() {
  const canvas = useCanvasStore();
  const choose = ({ currentTarget }: MouseEvent) => {
    const { maps, openMenu } = canvas.getState();
    const { view } = useWindow.getState();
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
      const { right: clientX, top: clientY } = currentTarget.getBoundingClientRect();
      openMenu({ clientX, clientY }, rows);
    }
  };
  return (
    <Tool icon={MapIcon} title="Edit regions, the party token and travel on a map" onClick={choose}>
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
