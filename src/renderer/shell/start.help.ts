import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Getting started',
  order: 10,
  title: 'Finding your way around',
  otherWords: 'tutorial beginner guide quit exit close',
  lines: [
    'The buttons at the left lead from screen to screen. **Setup** at their foot holds the settings, the backups and the way out.',
    'The bar at the top holds **Find or do** (**Ctrl K**), the buttons of the screen, undo and redo, the lighting and the clock of your campaign. Click the clock to set it. **Start** begins the log of a session, which notes what happens while you play. On the desk the campaign’s name stands there too: click it to change it.',
    'Every change is saved at once. **Ctrl Z** takes it back, and what you remove waits in **History**.',
    'By keys: **F6** goes on to the next part of the screen, **Alt ←** back to where you were before, and **Esc** closes what lies on top. Where you have written something, it asks first.',
  ],
};
