import { chosenService } from '@main/ai/choices';
import type { HandlersFor } from '@main/shell/handlers';
import { counted } from '@shared/basics/counted';
import type { importRequests, ReadNotes } from '@shared/notes/import/requests';
import { chunkBlocks } from '../files/notesFile';
import { readAgain, readForCards, readLines } from './readForCards';

/** Whatever ends the reading, there is a draft of what was read by then. */
const reading = {
  done: ({ cards }: ReadNotes) => `${counted(cards, 'card')} to look through`,
  endsEarly: true,
};

export const importHandlers: HandlersFor<typeof importRequests> = {
  'import:preview': ({ paths }, { campaign, core }) =>
    core.jobs.start({ kind: 'import:preview', title: 'Looking into notes', campaign }, (job) =>
      job.worker('notes:preview', { paths }),
    ),
  'import:known': ({ paths }, { campaign }) => campaign.knownNotesFiles(paths),
  'import:read': async (input, { campaign, core }) => {
    const service = await chosenService(core, 'text');
    const title = `Reading ${input.title || 'notes'}`;
    return core.jobs.start({ kind: 'import:read', title, campaign, ...reading }, (job) =>
      readForCards(campaign, service, input, job),
    );
  },
  'import:again': async ({ id }, { campaign, core }) => {
    const service = await chosenService(core, 'text');
    const { title } = await campaign.importDraft(id);
    const job = { kind: 'import:again', key: id, title: `Reading ${title}` } as const;
    return core.jobs.start({ ...job, campaign, ...reading }, (job) =>
      readAgain(campaign, service, id, job),
    );
  },
  'notedoc:updateCards': async ({ id, lines }, { campaign, core }) => {
    const service = await chosenService(core, 'text');
    const name = `${campaign.noteRow(id).title} (changes)`;
    const job = { kind: 'notedoc:updateCards', key: id, title: `Reading ${name}` } as const;
    return core.jobs.start({ ...job, campaign, ...reading }, (job) =>
      readLines(campaign, service, { name, chunks: chunkBlocks(lines, 'paragraph') }, job),
    );
  },

  'import:drafts': (_, { campaign }) => campaign.importDrafts(),
  'import:draft': ({ id }, { campaign }) => campaign.importDraft(id),
  'import:existing': ({ ids }, { campaign }) => campaign.importedOver(ids),
  'import:save': ({ draft, changed }, { campaign }) => campaign.saveImportDraft(draft, changed),
  'import:setStatus': ({ id, status }, { campaign }) => campaign.setImportStatus(id, status),
  'import:commit': ({ id }, { campaign }) => campaign.commitImport(id),
};
