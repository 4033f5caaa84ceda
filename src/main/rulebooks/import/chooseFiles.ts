import { extname } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { sentenceOf } from '@main/basics/faults';
import type { Job } from '@main/jobs/job';
import type { Core } from '@main/shell/core';
import type { ChosenFile } from '@shared/rulebooks/importRequests';
import { BOOK_EXTENSIONS } from '../handbook/keepBooks';
import { nameOfFile } from './jsonFiles';

export const IMPORT_EXTENSIONS = ['json', 'json.gz', ...BOOK_EXTENSIONS];

export const isJson = (path: string): boolean => /\.json(?:\.gz)?$/i.test(path);

/** Looks into the files that were picked, each for itself: one that can't be read says why. */
export async function lookInto(
  paths: readonly string[],
  core: Core,
  job: Job,
): Promise<ChosenFile[]> {
  const files: ChosenFile[] = [];
  for (const path of paths) {
    const file = {
      path,
      name: nameOfFile(path),
      about: '',
      error: null,
      hasPages: false,
      plan: null,
    };
    if (isJson(path)) {
      job.progress(`Opening ${file.name}`);
      files.push({ ...file, ...(await job.worker('rulebooks:lookAtJson', path)) });
    } else files.push({ ...file, ...(await planned(path, core, job)) });
  }
  return files;
}

async function planned(path: string, { bookReads }: Core, job: Job) {
  try {
    const plan = await bookReads.plan(path, job);
    return { hasPages: true, ...(typeof plan === 'string' ? { error: plan } : { plan }) };
  } catch (failure) {
    job.signal.throwIfAborted();
    logError(`planning a ${extname(path)} book`, failure);
    return { error: `It could not be read: ${sentenceOf(failure, 'Reading the book')}` };
  }
}
