import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Play',
  order: 40,
  title: 'What the players may see',
  otherWords: 'fog of war spoilers hidden known',
  lines: [
    '**Players**, at the top of **Live**, shows what the party knows by now, and nothing else: the map as far as they have been, the people they met, what they found out. Turn the screen round. **Esc** leads back, and no other key does anything.',
    'The button at the right end of its bar opens it in a window of its own, for a second screen.',
    'Somebody they met is “A stranger” until the party knows the name: tick it on the card, or approve it in the review. An event shows when **The party knows this** is ticked in it.',
  ],
};
