import type { HelpTopic } from '@renderer/store/helpTopic';
import { IS_WEB } from '@renderer/store/site';

export const help: HelpTopic = {
  group: 'Setup',
  order: 10,
  title: IS_WEB ? 'Saving and backups' : 'Saving, backups and the campaign folder',
  otherWords: 'sync dropbox onedrive cloud share crash lost power',
  lines: [
    'Every change is saved at once. A backup is made every day and after every session; **Setup** › **Backups** › **Back up now** makes one more, and **Open a backup…** shows the campaign as it was, beside the one of today.',
    IS_WEB
      ? '**Setup** › **Download campaign** gives you the whole campaign in one file, which any Corvane opens.'
      : 'The whole campaign lies in one folder: **Setup** › **Open campaign folder**. **Save a copy…** and **Save as ZIP file** under **Backups** put it elsewhere. The folder may lie where it is synced to another computer.',
    'What takes a while goes on while you do something else. A ring above **Setup** shows how far it is; click it to stop the work, or to take what came of it. Closing the campaign stops it, too.',
  ],
};
