import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Desk',
  order: 10,
  title: 'The desk and its windows',
  otherWords: 'hp timer countdown stopwatch on the fly improvise',
  lines: [
    'The desk is your table: what you need while you play lies on it, each in a window.',
    'Drag a window by its bar, and resize it at its edges. At a side or corner of the desk it takes that half or quarter, at the top all of it, and in a gap it fills the gap. Past the edge of the desk it opens in a window of its own. **Esc** while you drag puts it back.',
    'Double-click a bar for the whole desk. The wheel works in the window you clicked last; elsewhere it scrolls the desk.',
    '- **The Party** shows Armor Class, hit points and passive Perception. Type new hit points where they stand; at half of them or less they turn red. Point at a name for everything else, and press a number to read what it is good for. **View** there chooses what each row shows.',
    '- **Session Tracker** follows your prep sheet, section by section: the numbers in its bar lead there. Tick a scene when it is played; the session log and the clock hear of it. The field beside the seal leads to your other sheets.',
    '- **Encounters** lists what you have planned: a click on one shows who fights, and starts it.',
    '- **View** › **Add window** puts more on the desk. **Tidy up** lays the windows of this page out in rows.',
    '- **View** › **Save as…** keeps the arrangement under a name, for a fight or for the road.',
    '- **1**, **2**, **+** in the bar are the pages of the desk; in a small window the rules lie on **2**. Hold a window at the side to take it to the next one.',
    'By keys: **Tab** leads into each window and to the buttons at the end of its bar, where **□** gives it the whole desk. The menu key there has **Move to page**, and **Tidy up** finds every window a place.',
    '- **Inspector** keeps cards open in tabs: **+** finds them, and so does a click on a name in a text. Its first tab, **Party location**, tells who and what is where the party is, and which secrets could come out there.',
  ],
};
