import { runJob } from '@renderer/store/jobs';
import { IS_WEB } from '@renderer/store/site';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { query, say, useWindow } from '@renderer/store/useWindow';
import { storageTime } from './storage/storageWords';

/* What Setup does with the campaign as a whole. Each says what came of it; failures are shown. */

const { refresh, openCampaign } = useWindow.getState();

export async function save(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  if ((await query('campaign:save')) !== undefined) say('Everything is saved');
}

export async function backUpNow(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  if ((await runJob('campaign:backUp')) === undefined) return;
  say(`Backed up: ${storageTime(new Date().toISOString())}`);
  await refresh();
}

export async function saveCopy(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  const folder = await runJob('campaign:saveCopy');
  if (folder) say(`Saved a copy: ${folder}`);
}

export async function saveZip(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  const path = await runJob('campaign:zip');
  if (!path) return;
  const showIt = () => void query('storage:showInFolder', { place: 'exports', path });
  say(`Saved among the exports: ${path}`, false, {
    label: IS_WEB ? 'Download' : 'Show in folder',
    run: showIt,
  });
  await refresh();
}

/** Today's campaign stays as it is: a copy of the backup opens beside it. */
export async function openBackup(name: string): Promise<void> {
  if (!(await saveTypedTexts())) return;
  const folder = await runJob('campaign:copyBackup', { name });
  if (folder) await openCopy(folder);
  else await refresh(); // it may be gone
}

export async function openCopy(folder: string): Promise<void> {
  if (!(await saveTypedTexts())) return;
  const info = await query('campaign:openRecent', { folder });
  if (!info) return;
  await openCampaign(info);
  say(`This is a copy of the backup: ${info.folder}`);
}
