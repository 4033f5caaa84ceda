import { mkdir } from 'node:fs/promises';
import { basename } from 'node:path';
import { errorLogFolder } from '@main/basics/errorLog';
import { openOrFail, orFail } from '@main/basics/openPath';
import type { HandlersFor } from '@main/shell/handlers';
import type { storageRequests } from '@shared/store/storageRequests';
import { backUp } from './backUp';
import { folderToOpen } from './storageCopies';
import { trashStored } from './storageTrash';

export const storageHandlers: HandlersFor<typeof storageRequests> = {
  'campaign:save': (_, { campaign }) => campaign.save(),
  'campaign:saveCopy': async (_, { campaign, core, platform }) => {
    const parent = await platform.chooseFolder(COPY_HERE);
    if (!parent) return null;
    return core.jobs.start(
      {
        kind: 'campaign:saveCopy',
        key: parent,
        title: 'Saving a copy',
        campaign,
        done: (folder) => `Saved a copy: ${folder}`,
      },
      (job) => campaign.copyBeside(parent, job),
    );
  },
  'campaign:zip': (_, { campaign, core }) =>
    core.jobs.start(
      {
        kind: 'campaign:zip',
        key: 'whole',
        title: 'Packing the campaign',
        campaign,
        done: (name) => `Saved among the exports: ${name}`,
      },
      async (job) => basename(await campaign.zip(job)),
    ),
  'campaign:backUp': (_, { campaign, core }) => backUp(core, campaign),
  'campaign:copyBackup': ({ name }, { campaign, core }) => {
    const backup = campaign.storedThing('backups', name);
    return core.jobs.start(
      {
        kind: 'campaign:copyBackup',
        key: name,
        title: 'Copying the backup',
        campaign,
        done: (folder) => `A copy of the backup can be opened: ${folder}`,
      },
      (job) => folderToOpen(backup, job),
    );
  },

  'storage:files': (_, { campaign }) => campaign.storedFiles(),
  'storage:backups': (_, { campaign }) => campaign.backups(),
  'storage:exports': (_, { campaign }) => campaign.exportedFiles(),
  'storage:sizes': (_, { campaign }) => campaign.sizes(),
  'storage:open': ({ place, path }, { campaign }) => openOrFail(campaign.storedThing(place, path)),
  'storage:showInFolder': ({ place, path }, { campaign, platform }) =>
    orFail(platform.showItemInFolder(campaign.storedThing(place, path))),
  'storage:trash': ({ place, paths }, { campaign }) => trashStored(campaign, place, paths),
  'storage:openLogs': async () => {
    const logs = errorLogFolder()!;
    await mkdir(logs, { recursive: true }); // so far nothing may have failed
    await openOrFail(logs);
  },
};

const COPY_HERE = { title: 'Choose where to keep the copy', buttonLabel: 'Save the copy here' };
