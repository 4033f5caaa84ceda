import type { Campaign } from '@main/campaign';
import { Jobs } from '@main/jobs/jobs';
import { RuleBookLibrary } from '@main/rulebooks/books/ruleBookLibrary';
import { BookReads } from '@main/rulebooks/entries/bookReads';
import { BookImport } from '@main/rulebooks/import/bookImport';
import type { Core } from '@main/shell/core';
import { expect, onTestFinished, vi } from 'vitest';
import { testFolder } from './campaign';

/** Enough of a core to start jobs in, with this campaign open; `told` hears what the windows are told. */
export function openTestCore(campaign: Campaign | null = null, userData = testFolder()) {
  const told = vi.fn<Core['send']>();
  const books = new RuleBookLibrary(userData);
  const bookReads = new BookReads(userData);
  const base = { campaign, send: told, books, bookImport: new BookImport(), bookReads };
  const core = Object.assign(base, { jobs: new Jobs(base) }) as unknown as Core;
  // What still waits for a busy service would ask the stand-in of the next file.
  onTestFinished(() => core.jobs.endAll());
  return { core, jobs: core.jobs, told };
}

/** Ends when no job runs any more. */
export const jobsOver = ({ jobs }: Pick<Core, 'jobs'>): Promise<void> =>
  vi.waitFor(() => expect(jobs.list().filter(({ state }) => state === 'running')).toEqual([]), {
    timeout: 240_000, // scanned pages are read here, on whatever the computer has left
  });
