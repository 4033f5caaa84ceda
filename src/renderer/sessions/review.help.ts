import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Play',
  order: 30,
  title: 'After play: the review',
  lines: [
    'When you end a session, its review opens. It is also on **Live**, under **Sessions**. Nothing in it changes the campaign until you say so.',
    '- **Conflicts** come first: the log has the party talking to somebody whose card was in History by then. Bring them back, or take the line out of the log.',
    '- **Proposed changes** are acts that ended and people who were met. **Approve** makes it so, **Edit** lets you choose; **Approve all unflagged** takes the rest in one go.',
    '- **Encounter feedback**: say how hard a fight felt, and the next ones are planned by it.',
    '**Fill from the session** begins your recap with what was logged and ticked; **Write with AI** tells it as a story. The player-safe version names only people whose name the party knows.',
    '**Undo whole session** takes the campaign back to the minute before it started. It names what else goes, and makes a backup first. **Bring it all back**, on **Live** under **Sessions**, does so also later.',
  ],
};
