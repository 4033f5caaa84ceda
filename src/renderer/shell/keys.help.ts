import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Getting started',
  order: 50,
  title: 'Keys',
  notOnPhones: true,
  otherWords: 'keyboard shortcuts hotkeys',
  lines: [
    'Everywhere:',
    '- **F6** goes on to the next part of the screen, **Shift F6** back. **Alt ←** leads to the screen before.',
    '- In the party, **↑** and **↓** lead from one character’s hit points to the next; in the calendar, the arrow keys choose a day.',
    '- **Shift F10** opens the menu that a right-click opens.',
    '- **Esc** closes what lies on top, and puts the old text back into a field. **Bring it back** in the notice, or **Ctrl Z**, undoes that.',
    'In a longer text:',
    '- **Ctrl Enter** stores it and leaves. So does **Tab**; in a list it indents the line you write in, and after **Esc** it leads on from there too.',
    '- **Enter** goes on with a list, and on an empty line ends it.',
    '- **Ctrl D** doubles a line, **Alt ↑** and **Alt ↓** move it.',
    '- **Shift F10** on a name that is a link offers to open its card, and on selected words to link them to one.',
    'On the board:',
    '- **Tab** leads to a card, the arrow keys to its neighbours, **Enter** to its sheet. **Delete** moves what is selected to History.',
  ],
};
