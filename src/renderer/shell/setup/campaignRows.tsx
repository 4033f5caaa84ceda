import { exportsEntry } from '@renderer/exports/exportsEntry';
import { type MenuEntry, type MenuItem, openDialog } from '@renderer/kit';
import { IS_WEB } from '@renderer/store/site';
import { query } from '@renderer/store/useWindow';
import { CampaignSettingsDialog } from './CampaignSettingsDialog';
import { backUpNow, save, saveCopy, saveZip } from './campaignFile';
import { openStorage } from './storage/openStorage';

export const settingsRow = (): MenuEntry => ({
  label: 'Campaign settings…',
  hint: 'Its name, the party, units and prices',
  onClick: () => openDialog((onClose) => <CampaignSettingsDialog open onClose={onClose} />),
});

/** What can be done with the campaign as a whole. */
export const campaignRows = (): MenuItem[] => [
  {
    label: 'Save',
    hint: 'Every change is saved by itself; this makes the folder ready to be copied by hand',
    onClick: () => void save(),
  },
  {
    label: 'Backups',
    items: [
      { label: 'Back up now', onClick: () => void backUpNow() },
      {
        label: 'Open a backup…',
        hint: 'The campaign as it was on another day',
        onClick: () => openStorage('backups'),
      },
      'separator',
      {
        label: 'Save a copy…',
        hidden: IS_WEB,
        hint: 'The whole campaign in another folder',
        onClick: () => void saveCopy(),
      },
      {
        label: 'Save as ZIP file',
        hint: 'The whole campaign in one file, to keep or to send',
        onClick: () => void saveZip(),
      },
    ],
  },
  exportsEntry(),
  {
    label: 'Storage…',
    hint: 'Files with who uses them, backups, exports and History, and the room they take',
    onClick: () => openStorage('files'),
  },
  {
    label: 'Clear History…',
    hint: 'Shows what was removed, to delete it for good',
    onClick: () => openStorage('history'),
  },
  {
    label: IS_WEB ? 'Download campaign' : 'Open campaign folder',
    onClick: () => void query('campaign:openFolder', { sub: '' }),
  },
];
