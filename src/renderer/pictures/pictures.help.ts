import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 85,
  title: 'Pictures and tokens',
  otherWords: 'portrait image art face',
  lines: [
    '**Library › Pictures** shows every picture of the campaign in folders: maps, card pictures and pictures on boards come by themselves, and **Upload pictures…** adds more. Drag one onto a folder to move it. The card or map that uses it stays as it is.',
    'A card takes any of them with **Library…** beside its picture.',
    '**Create…** beside a card’s picture has an AI draw one, if you have chosen a service for it: in your words, in the style of pictures you tick, and where you like, to a sketch of your own. Draw marks on what comes and say what they mean, and it is changed there. **Add to it…** does the same with the picture a card has. The button says what one costs, and a picture waits until you keep it.',
    '✦ **Style example for**, at the right of a picture in the Library, offers it for new drawings. **Its style in words** goes along with them; an AI can read it from the picture.',
    'Every player character, NPC and monster with a picture has a round token for virtual tabletops, under **Library › Tokens**. Click one to change its ring or what it shows, or right-click it to copy or save it. **Save all for Roll20** puts them all into one folder.',
  ],
};
