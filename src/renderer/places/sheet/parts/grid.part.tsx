import { Tool } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { Grid3X3, Hexagon } from 'lucide-react';
import { GridLines } from '../../scale/GridLines';
import { mapPart, useMapSheet } from '../mapPart';

export const part = mapPart({
  order: 10,
  Layer: Grid,
  tools: { SHOW: GridTool },
  menu: ({ view: { map } }, _, on) =>
    on.closest('.scale-key') && map.gridCols
      ? [
          {
            label: 'Show the grid',
            checked: map.gridShown,
            onClick: () => showGrid(map.id, !map.gridShown),
          },
        ]
      : [],
});

const showGrid = (mapId: string, shown: boolean) => void act('map:setGridShown', { mapId, shown });

function Grid() {
  return <GridLines map={useMapSheet().view.map} />;
}

/** Without a grid it leads to where one is set. */
function GridTool() {
  const { view, mode, setMode } = useMapSheet();
  const { id, gridCols, gridShown, gridHex } = view.map;
  return (
    <Tool
      icon={gridHex ? Hexagon : Grid3X3}
      pressed={!!gridCols && gridShown}
      disabled={mode !== 'view'}
      title={gridCols ? 'Show the lines of the grid' : 'This map has no grid yet: set one'}
      onClick={() => (gridCols ? showGrid(id, !gridShown) : setMode('scale'))}
    >
      Grid
    </Tool>
  );
}
