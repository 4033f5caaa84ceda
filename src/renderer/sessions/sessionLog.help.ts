import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Play',
  order: 50,
  title: 'The session log and your notes',
  otherWords: 'diary journal chronicle',
  lines: [
    '**Start** at the top begins a log. From then on it notes what happens by itself: who was met, what was learned, how long it took. While it is paused, only what you write yourself goes in. Set the clock back, and the time it told of leaves the log again.',
    'The log stands on the desk in the window **Session Notes**. Point between two lines and press **+** to write there; click anywhere else to keep the note. A line is dragged by its dots, and what is put away can be brought back.',
    '**+ Open…** in that window shows your **DM notes**: one page for each evening, and one for the time between. Right-click selected words for sizes and colours. Your notes from before the first session open its log. **A card’s sheet** puts a card in brief beside them, with the notes only you see.',
  ],
};
