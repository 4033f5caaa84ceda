import { scansFolder } from '@main/notes/files/scans/scanTexts';
import type { HandlersFor } from '@main/shell/handlers';
import { counted } from '@shared/basics/counted';
import type { handbookRequests, KeptBooks } from '@shared/rulebooks/handbookRequests';
import { BOOK_EXTENSIONS, keepBooks } from './keepBooks';

const KEEPING = {
  title: 'Importing rule books',
  done: ({ ids }: KeptBooks) => `Imported ${counted(ids.length, 'rule book')}`,
};

export const handbookHandlers: HandlersFor<typeof handbookRequests> = {
  'books:list': (_, { campaign }) => campaign.bookList(),
  'books:importDialog': async (_, { campaign, core, platform }) => {
    const { filePaths } = await platform.showOpenDialog({
      title: 'Import a rule book',
      purpose: 'Choose rule books to read',
      buttonLabel: 'Import',
      properties: ['openFile', 'multiSelections'],
      filters: [{ name: 'Books (PDF, Word, text)', extensions: BOOK_EXTENSIONS }],
    });
    if (filePaths.length === 0) return null;
    return core.jobs.start({ kind: 'books:importDialog', campaign, ...KEEPING }, (job) =>
      keepBooks(campaign, filePaths, job),
    );
  },
  'books:keep': ({ paths }, { campaign, core }) => {
    if (!paths.every((path) => core.bookImport.chosen.includes(path))) {
      throw new Error('Choose the files again.');
    }
    const key = paths.join('\n');
    return core.jobs.start({ kind: 'books:keep', key, campaign, ...KEEPING }, async (job) => {
      const kept = await keepBooks(campaign, paths, job);
      if (kept.refused.length === 0) core.bookImport.putAway();
      return kept;
    });
  },
  'books:read': ({ id }, { campaign, core }) => {
    const title = `Reading ${campaign.noteRow(id).title}`;
    return core.jobs.start({ kind: 'books:read', key: id, title, campaign }, (job) =>
      campaign.readBook(id, job, scansFolder(core.userData)),
    );
  },
  'books:search': ({ q, docId }, { campaign }) => campaign.searchBooks(q, docId),
};
