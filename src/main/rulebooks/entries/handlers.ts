import { untilStopped } from '@main/jobs/untilStopped';
import type { HandlersFor } from '@main/shell/handlers';
import type { bookReadRequests } from '@shared/rulebooks/bookReads';
import { readEntries } from './readEntries';
import { showRead } from './showRead';

export const bookReadHandlers: HandlersFor<typeof bookReadRequests> = {
  'homebrew:continue': async ({ id, cheaper }, { core }) => {
    const { choice, name, question, budget } = await core.bookReads.get(id);
    if (!choice) throw new Error('Read the book again first.');
    const agreed = (cheaper && question?.cheaper) || question?.estimate;
    const start = {
      kind: 'homebrew:read',
      key: id,
      title: `Reading ${name}`,
      campaign: null,
      done: (told: string) => told,
      endsEarly: true,
    } as const;
    const wanted = cheaper ? { ...choice, rules: [] } : choice;
    return core.jobs.start(start, async (job) => {
      const told = await untilStopped(job, () =>
        readEntries(core, [wanted], job, agreed?.[1] ?? budget),
      );
      return told?.join(' ') ?? '';
    });
  },
  'homebrew:unfinished': async (_, { core }) => {
    const shown = new Set(core.bookImport.list().map(({ read }) => read));
    return (await core.bookReads.unfinished()).filter(({ id }) => !shown.has(id));
  },
  'homebrew:keep': ({ id }, { core }) =>
    core.bookReads.during([id], async () => showRead(core, await core.bookReads.get(id))),
  'homebrew:discard': async ({ id }, { core }) => {
    await core.bookReads.end(id, 'discarded');
    for (const { token, read } of core.bookImport.list()) {
      if (read === id) core.bookImport.leaveOut(token);
    }
  },
};
