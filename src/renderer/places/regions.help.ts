import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 70,
  title: 'Places on the map: regions, towns, ruins',
  otherWords: 'city village dungeon kingdom biome',
  lines: [
    '**Region** at the left draws a place: click around its edge, press **Enter** and give it a name. A place that already has a card is found by its name, so it can be on several maps.',
    '**Find** has an AI look at the map for its seas, lands and towns. Untick what you don’t want, rename the others, drag their borders, and add them all at once. A place that has its card keeps it.',
    'Click a place to see who is there, what you have planned and what the players see. A card is there when its **Location** names the place or a building in it. **+ Plan one** makes an encounter there.',
    '**⋯** › **Edit shape** moves the edge: drag a corner, press **A** to add one under the pointer and **Delete** to remove it. **Remove region** takes the place off the map; its card stays.',
    '**Region around it** puts a market into its town and the town into its realm. A click chooses the smallest place under it.',
    'By keys, **Tab** leads from name to name and **Enter** chooses a place; **Move party here** then stands at the right. Edges and paths are drawn with the pointer.',
  ],
};
