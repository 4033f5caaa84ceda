import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Getting started',
  order: 30,
  title: 'Undo, History and bringing things back',
  otherWords: 'trash bin deleted recover mistake',
  lines: [
    '**Ctrl Z** takes back the last change, **Ctrl Y** makes it again. The two arrows in the top bar do the same; point at one to read which change it is.',
    'What you remove goes to **History**, the last tab beside the board. **Revive** or **Restore** brings it back, and **Undo to here** takes back a change with every later one.',
  ],
};
