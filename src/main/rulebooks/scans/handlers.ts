import { chosenService } from '@main/ai/choices';
import { scansFolder } from '@main/notes/files/scans/scanTexts';
import type { HandlersFor } from '@main/shell/handlers';
import type { scanRequests } from '@shared/rulebooks/scanRequests';
import { showRead } from '../entries/showRead';
import { lookInto } from '../import/chooseFiles';
import { nameOfFile } from '../import/jsonFiles';
import { readPages } from './readPages';
import { readPicture } from './readPicture';

export const scanHandlers: HandlersFor<typeof scanRequests> = {
  'homebrew:readPages': async ({ path, pages }, { core }) => {
    if (!core.bookImport.chosen.includes(path)) throw new Error('Choose the book again.');
    const service = await chosenService(core, 'text');
    const title = `Reading pages of ${nameOfFile(path)}`;
    const start = { kind: 'homebrew:readPages', key: path, title, campaign: null } as const;
    return core.jobs.start(start, async (job) => {
      await readPages({ path, scans: scansFolder(core.userData) }, pages, service, job);
      const [file] = await lookInto([path], core, job);
      core.bookImport.plan([file!]);
      return file!;
    });
  },
  'homebrew:readPicture': ({ id, key }, { core }) => {
    const { bookReads, jobs } = core;
    const title = 'Reading a stat block from its picture';
    const start = { kind: 'homebrew:readPicture', key, title, campaign: null } as const;
    return jobs.start(start, (job) =>
      bookReads.during([id], async () => {
        const read = await readPicture(core, await bookReads.get(id), key, job);
        await showRead(core, read, true);
      }),
    );
  },
};
