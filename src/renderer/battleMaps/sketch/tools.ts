import type { IconSource } from '@renderer/kit';
import {
  AlignJustify,
  BedSingle,
  Beer,
  BrickWall,
  Circle,
  Columns3,
  DoorOpen,
  Eraser,
  Flame,
  Grid2x2,
  Grip,
  Mountain,
  Skull,
  SquareDashed,
  Trees,
  Type,
  Waves,
  X,
} from 'lucide-react';

export interface SketchTool {
  /** The letter that it paints, or what it does. */
  key: string;
  label: string;
  icon: IconSource;
  title?: string;
}

/** The tools under their headings. */
export type SketchTools = readonly (readonly [heading: string, tools: readonly SketchTool[]])[];

const tool = (key: string, label: string, icon: IconSource, title?: string): SketchTool => ({
  key,
  label,
  icon,
  title,
});

const room = tool('room', 'Room', SquareDashed, 'Drag a rectangle: walls round, floor inside');
const wall = tool('#', 'Wall', BrickWall);
const door = tool('D', 'Door', DoorOpen);
const stairs = tool('S', 'Stairs', AlignJustify);
const pillar = tool('P', 'Pillar', Columns3);
const write = [
  'Write',
  [
    tool('label', 'Label', Type),
    tool(' ', 'Eraser', Eraser, 'Empties squares and takes their labels'),
  ],
] as const;

/** For the floors of a building. */
export const BUILDING_SKETCH_TOOLS: SketchTools = [
  ['Build', [room, wall, door, tool('W', 'Window', Grid2x2), stairs, pillar]],
  [
    'Furnish',
    [
      tool('B', 'Bed', BedSingle),
      tool('T', 'Table', Circle),
      tool('R', 'Bar', Beer, 'Bar / counter'),
      tool('H', 'Hearth', Flame),
    ],
  ],
  write,
];

/** For the battle map of an encounter. */
export const BATTLE_SKETCH_TOOLS: SketchTools = [
  ['Build', [wall, room, door, pillar, stairs]],
  [
    'Ground',
    [
      tool('~', 'Water', Waves),
      tool('f', 'Trees', Trees),
      tool('o', 'Rock', Mountain),
      tool(':', 'Difficult', Grip, 'Difficult terrain: rubble, mud, brambles'),
    ],
  ],
  [
    'Start',
    [
      tool('x', 'Party', X, 'Where the party starts'),
      tool('X', 'Foes', Skull, 'Where the foes start'),
    ],
  ],
  write,
];
