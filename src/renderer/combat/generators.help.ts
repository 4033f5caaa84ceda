import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 110,
  title: 'Roll tables',
  otherWords: 'dice random treasure names name generator traps puzzles riddles hooks',
  lines: [
    '**Tables** at the left holds 84 tables. Choose one and press **Roll**. Click an underlined word to roll only that part again, and **↶ Undo** to get the old one back. **Add ▾** puts the result on the board, into the log or into an encounter; **Copy ▾** takes it elsewhere.',
    'Right-click a table to pin it at the top. **New table** takes a list of your own, typed or pasted from a book: numbers such as 1-4 keep their odds. **Link a region…** has the checks on a journey through a place roll on it. On the desk the tables have a window, too, and a right-click on the board has **Quick create**.',
  ],
};
