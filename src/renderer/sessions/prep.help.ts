import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 10,
  title: 'The one-page session prep',
  lines: [
    '**Prep** holds what you need for tonight on one page. Click a line to change it: it opens with all its fields, and closes when you go on elsewhere.',
    '**Pacing** is how long the evening is. Give the scenes their times, or **Share the time** among them, and the ribbon shows how it fills.',
    'Tick a scene when it is played, a secret when it is out. While a session log runs, it hears of both, and the cards that the secret is about know it, too.',
    'An evening that began without a sheet gets the one you start for it, then or later.',
    'In a loose thread, **Enter** begins the next one.',
    '**Add scene: search all scenes** finds what you prepared for another evening. A scene that was never played moves here; a played one is copied.',
    'Point at a heading and press the arrow beside it: that section opens in a window of its own, for a second screen.',
  ],
};
