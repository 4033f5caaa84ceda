import type { HelpTopic } from '@renderer/store/helpTopic';
import { IS_WEB } from '@renderer/store/site';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 100,
  title: 'Encounters: a fight for your party',
  otherWords: 'difficulty experience lair boss monsters combat battle',
  lines: [
    'The beam shows what your party can take, and each creature’s part of it. Untick a character who is away and the marks move. After a session your word on how hard a fight was moves them, too.',
    'Add a card of yours, or type a creature’s name under **From the rules** and press **Enter**. **▲** and **▼** beside its challenge rating make it stronger or weaker in this encounter only.',
    '- **NPCs**, **Items and Loot**, **Ability checks** and **Rewards** hold what else is there. A line can become a card.',
    `- **Pictures and maps** is a folder of its own: ${IS_WEB ? 'add them here.' : 'put files there in your file manager, or add them here.'}`,
    '**Sketch a map here** lays squared paper into the middle: drag walls, water and trees over it, and mark where both sides start. It is stored stroke by stroke, and **Ctrl+Z** takes back the last one.',
    '**Generate a map** has an AI draw it, if you have chosen a service for pictures: from the scene text and your sketch, every wall where you put it, or from a corner of one of your maps that you box with **Follow a picture…**. The slider shows plan and map on one sheet, and the map waits until you keep it.',
    '**Suggest a new encounter** rolls a group that suits a place, as hard as you want it, around cards of yours if you name some. Nothing is kept until you say so.',
    'An AI can help, too: **Build with AI** chooses creatures or makes new ones, **Write it up with AI** adds people, loot and checks, and **Ask AI to rate** says how hard the fight is and why. Only what you keep counts, and your own words stay.',
    'Drag encounters onto folders or between each other. With **Shift** or **Ctrl** you pick several, and a right-click shows what can be done with them.',
  ],
};
