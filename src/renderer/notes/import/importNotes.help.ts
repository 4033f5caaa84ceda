import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 96,
  title: 'Import notes: cards from what you have written',
  lines: [
    'Find **Import notes** (Ctrl+K), or choose **+ New** › **Cards from notes…** among your notes. Drop Word files, PDFs, texts or photos; what reading them costs stands above the button.',
    'The AI service reads your notes and proposes cards: people, places, factions, quests, clues, items and storylines. Each stands beside the lines it was found in.',
    '- What the notes do not say outright is marked **AI inference**.',
    '- Where you have such a card already, the two can be merged: empty fields are filled, and you pick which others to replace.',
    '**N** makes a new card, **M** merges, **L** leaves out, and each goes on to the next. **↓** and **↑** only move, **Space** ticks.',
    '**Create selected** makes all of it in one step, and one undo takes it back. Then **Open again** among the earlier imports brings the review back.',
    '**Stop** ends the reading whenever you press it. What was read by then is kept.',
  ],
};
