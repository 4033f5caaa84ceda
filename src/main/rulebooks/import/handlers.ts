import { untilStopped } from '@main/jobs/untilStopped';
import type { HandlersFor } from '@main/shell/handlers';
import { listed } from '@shared/basics/listed';
import type { importRequests } from '@shared/rulebooks/importRequests';
import { readEntries } from '../entries/readEntries';
import { IMPORT_EXTENSIONS, isJson, lookInto } from './chooseFiles';
import { importTicked, settleNames } from './importTicked';
import { importView } from './importView';
import { nameOfFile } from './jsonFiles';

export const importHandlers: HandlersFor<typeof importRequests> = {
  'homebrew:importing': (_, { core }) => importView(core),
  'homebrew:putAway': (_, { core }) => core.bookImport.putAway(),
  'homebrew:choose': async (_, { core, platform }) => {
    const { canceled, filePaths } = await platform.showOpenDialog({
      title: 'Import rule book',
      buttonLabel: 'Read',
      properties: ['openFile', 'multiSelections'],
      filters: [
        {
          name: 'Rule books (PDF, Word, text) or 5etools homebrew (.json)',
          extensions: IMPORT_EXTENSIONS,
        },
      ],
    });
    if (canceled || filePaths.length === 0) return null;
    core.bookImport.choose(filePaths);
    const title = `Opening ${listed(filePaths.map(nameOfFile))}`;
    const start = {
      kind: 'homebrew:choose',
      key: filePaths.join('\n'),
      title,
      campaign: null,
    } as const;
    const done = () => 'What is in it can be seen now';
    return core.jobs.start({ ...start, done }, async (job) => {
      const files = await lookInto(filePaths, core, job);
      // What costs nothing and has no fault needs no further question; a book has its plan.
      const isPlain = files.every(({ error, plan }) => !error && !plan);
      if (isPlain) for (const path of filePaths) await core.bookImport.read(path, job);
      else core.bookImport.plan(files);
      return files;
    });
  },
  'homebrew:read': ({ paths, choices }, { core }) => {
    const { bookImport, jobs } = core;
    if (!paths.every((path) => bookImport.chosen.includes(path))) {
      throw new Error('Choose the files again.');
    }
    const homebrew = paths.filter(isJson);
    const title = `Reading ${listed(paths.map(nameOfFile))}`;
    const start = {
      kind: 'homebrew:read',
      key: paths.join('\n'),
      title,
      campaign: null,
      done: (told: string) => told,
      endsEarly: true, // what an AI is reading is paid for
    } as const;
    bookImport.putAway();
    return jobs.start(start, async (job) => {
      const told: string[] = [];
      await untilStopped(job, async () => {
        for (const [at, path] of homebrew.entries()) {
          job.progress(nameOfFile(path), at, paths.length);
          await bookImport.read(path, job);
          told.push(`${nameOfFile(path)} is read.`);
        }
        told.push(...(await readEntries(core, choices, job)));
      });
      return told.join(' ');
    });
  },
  'homebrew:leaveOut': ({ token }, { core }) => core.bookImport.leaveOut(token),
  'homebrew:import': ({ files }, { core, campaign }) => importTicked(core, campaign, files),
  'homebrew:settleNames': ({ useNew }, { core, campaign }) => settleNames(core, campaign, useNew),
};
