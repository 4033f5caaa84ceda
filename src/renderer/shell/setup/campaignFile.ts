import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { useBoard } from '@renderer/store/useBoard';
import { storageTime } from './storage/storageWords';

/** What Setup does with the campaign as a whole. Each says what came of it; failures are shown. */

const { query, refresh, say, openCampaign } = useBoard.getState();

export async function save(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  if ((await query('campaign:save')) !== undefined) say('Everything is saved');
}

export async function backUpNow(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  say('Making a backup…');
  const made = query('campaign:backUp');
  void refresh(); // the Storage window shows it at work
  const backup = await made;
  if (backup) say(`Backed up: ${storageTime(backup.madeAt)}`);
  await refresh();
}

export async function saveCopy(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  const folder = await query('campaign:saveCopy');
  if (folder) say(`Saved a copy: ${folder}`);
}

export async function saveZip(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  say('Packing the campaign…');
  const path = await query('campaign:zip');
  if (!path) return;
  const showIt = () => void query('storage:showInFolder', { place: 'exports', path });
  say(`Saved among the exports: ${path}`, false, { label: 'Show in folder', run: showIt });
  await refresh();
}

/** Today's campaign stays as it is: a copy of the backup opens beside it. */
export async function openBackup(name: string): Promise<void> {
  if (!(await saveTypedTexts())) return;
  const info = await query('campaign:openBackup', { name });
  if (info) {
    await openCampaign(info);
    say(`This is a copy of the backup: ${info.folder}`);
  } else await refresh(); // it may be gone
}
