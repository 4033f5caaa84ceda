import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Getting started',
  order: 20,
  title: 'Find anything',
  otherWords: 'search tags',
  lines: [
    'Click **Find or do** in the top bar, or press **Ctrl K**, and type part of a name: a card, a secret or clue, a storyline or act, an event, a map, a line of your prep, a roll table, a screen, a window of the desk, or a topic of this help. The arrow keys choose a line and **Enter** opens it; **Tab** shows a card on the board.',
    'Some lines do something: **new NPC** adds a card, **start session** begins the log, **+2h** moves the clock. Type **>** to see them all. **@** looks only among cards, **#** among their tags.',
  ],
};
