import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 60,
  title: 'Maps: your world’s picture, its scale and grid',
  otherWords: 'distance units feet metres hexes dungeon',
  lines: [
    '**New map** makes a map of a picture, or draws you a world: roll until you like one, and **Keep this map** gives every place on it a card. The map’s name in the top bar leads to your other maps; **⋯** beside **New map** renames the map, removes it or gives it a new picture.',
    'Turn the wheel to zoom and drag to move; **0** shows the whole map. Each map opens as you left it.',
    'A blue sign under a place’s name tells who is there. Names without room show as you zoom in. **Regions** chooses how all maps look: shaded, borders only, or just the party’s region. On the desk, **Options ▾** hides whatever you don’t need.',
    '**Scale and grid** lays a bar over the map: stretch it over something whose length you know, type that length, and **Save**. There you also set squares or hexes.',
    'The scale key can be dragged to where it is in nobody’s way. Right-click it for miles or kilometres, or to hide it.',
  ],
};
