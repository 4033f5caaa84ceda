import { existsSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { type Job, unseenJob } from '@main/jobs/job';
import { BOOKS_FOLDER } from '@shared/notes/noteDocs';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { aPdf, withoutPage } from '@tests/pdf';
import { picturesOf } from '@tests/press/aScan';
import { expect, test, vi } from 'vitest';
import { keepBooks } from './keepBooks';

function aFile(name: string, content: string | Uint8Array): string {
  const path = join(testFolder(), name);
  writeFileSync(path, content);
  return path;
}

test('books are listed at once, and searched once they are read', async () => {
  const campaign = openTestCampaign();
  const parts = Array.from({ length: 400 }, (_, at) => `## Bell ${at + 1}\n\nIt rings.`);
  const pdf = aPdf([{ lines: ['He who holds the salt', 'gate owes a bell.'] }, { lines: [] }]);
  const paths = [
    aFile('Bells.md', `Before them all.\n\n${parts.join('\n\n')}`),
    aFile('Salt.pdf', pdf),
    aFile('Torn.pdf', '%PDF-1.7'),
  ];
  const { ids, refused } = await keepBooks(campaign, paths, unseenJob());
  expect(refused).toEqual(['Torn.pdf: This file is not a PDF (or it is damaged)']);
  await campaign.addNoteDoc(aFile('Map.png', 'png'), { folder: BOOKS_FOLDER });

  expect(await campaign.bookList()).toMatchObject([
    { id: ids[0], title: 'Bells', pages: 401, isRead: true },
    { id: ids[1], title: 'Salt', pages: 2, isRead: false },
  ]);
  expect(campaign.searchBooks('salt gate')).toEqual([]);
  await campaign.readBook(ids[1]!);
  expect(campaign.searchBooks('Salt  Gate')).toMatchObject([
    { docId: ids[1], page: 1, text: 'He who holds the salt gate owes a bell.' },
  ]);
  expect(campaign.searchBooks('rings')).toHaveLength(300);
  expect(campaign.searchBooks('bell 7', ids[0])[0]).toMatchObject({ page: 8, text: '' });

  rmSync(campaign.noteFile(ids[1]!));
  expect((await campaign.bookList())[1]).toMatchObject({ title: 'Salt', pages: 0 });
});

test('a book that can’t be read, or was stopped, says so and is no longer waited for', async () => {
  const campaign = openTestCampaign();
  const pages = [{ lines: ['A bell.'] }, { lines: ['Two bells.'] }];
  const torn = withoutPage(aPdf(pages.slice(1)), 1);
  const paths = [aFile('Torn.pdf', torn), aFile('Long.pdf', aPdf(pages))];
  const { ids } = await keepBooks(campaign, paths, unseenJob());
  await campaign.readBook(ids[0]!);
  const job = unseenJob();
  await campaign.bookList();
  const reading = campaign.readBook(ids[1]!, job);
  job.stop();
  expect(await campaign.bookList()).toMatchObject([
    { isRead: false, unreadable: 'This PDF is damaged: none of its pages is in the file' },
    { isRead: false, unreadable: 'Reading it was stopped' },
  ]);
  await expect(reading).rejects.toThrow();

  for (const id of ids) writeFileSync(campaign.noteFile(id), aPdf(pages));
  for (const id of ids) await campaign.readBook(id);
  expect(campaign.searchBooks('two bells')).toHaveLength(2);
});

const STOPPED = { isRead: false, unreadable: 'Reading it was stopped' };
const { terminate } = Worker.prototype;

test.each<{ when: string; stop: (job: Job, reading: Promise<void>) => unknown; left: object }>([
  { when: 'before anybody looked at the book', stop: (job) => job.stop(), left: STOPPED },
  {
    when: 'while its last thread ends',
    stop: async (job, reading) => {
      const ending = vi.spyOn(Worker.prototype, 'terminate');
      // The first thread only looks at the book.
      ending.mockImplementationOnce(terminate).mockImplementationOnce(function (this: Worker) {
        job.stop();
        return terminate.call(this);
      });
      await expect(reading).rejects.toThrow();
      ending.mockRestore();
    },
    left: STOPPED,
  },
  {
    when: 'once it is read',
    stop: (job, reading) => reading.then(() => job.stop()),
    left: { isRead: true, unreadable: null },
  },
])('reading that is stopped $when leaves the book as it says', async ({ stop, left }) => {
  const campaign = openTestCampaign();
  const path = aFile('Long.pdf', aPdf([{ lines: ['A bell.'] }]));
  const { ids } = await keepBooks(campaign, [path], unseenJob());
  const job = unseenJob();
  const reading = campaign.readBook(ids[0]!, job);
  reading.catch(() => {});
  await stop(job, reading);
  expect(await campaign.bookList()).toMatchObject([left]);
});

test('the words of a scanned book go along with its campaign, to a computer that never read it', async () => {
  const campaign = openTestCampaign();
  const [picture] = await picturesOf(aPdf([{ lines: ['Mud.'] }]));
  const paths = [aFile('Salt.pdf', aPdf([{ lines: [], picture }]))];
  const { ids } = await keepBooks(campaign, paths, unseenJob());
  const [here, there] = [testFolder(), testFolder()];
  await campaign.readBook(ids[0]!, unseenJob(), here);

  // An AI was paid to read that page.
  const path = campaign.noteFile(ids[0]!);
  const text = 'He who holds the salt gate owes a bell.';
  await unseenJob().worker('notes:keepHardPage', { path, scans: here, page: 1, text });
  const pagesIn = (scans: string) => unseenJob().worker('rulebooks:readPdf', { path, scans });
  await pagesIn(here);
  expect(await pagesIn(there)).toMatchObject([{ text }]);

  const files = (await campaign.storedFiles()).map(({ users }) => users.map(({ name }) => name));
  expect(files).toEqual([['Salt'], ['Salt']]);
  campaign.setNoteDocStatus(ids[0]!, 'defunct');
  for (const file of campaign.filesToForget(ids[0]!)) rmSync(file);
  expect(await campaign.storedFiles()).toEqual([]);
  expect(existsSync(path)).toBe(false);
});
