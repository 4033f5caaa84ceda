import { replaceFile } from '@main/basics/replaceFile';
import type { HandlersFor } from '@main/shell/handlers';
import { safeFolderName } from '@shared/basics/folderNames';
import type { libraryRequests } from '@shared/notes/libraryRequests';
import { writeDocx } from '../files/docxWriter';

const WORD = [{ name: 'Word document', extensions: ['docx'] }];

export const libraryHandlers: HandlersFor<typeof libraryRequests> = {
  'notes:logs': (_, { campaign }) => campaign.writtenLogs(),
  'notes:log': ({ id }, { campaign }) => campaign.logText(id),
  'notes:search': async ({ q }, { campaign }) => ({
    hits: await campaign.searchNotes(q),
    unread: campaign.unreadNotes(campaign.notesInPlay()),
  }),

  'notes:master': (_, { campaign }) => campaign.masterSections(),
  'notes:masterText': ({ section }, { campaign }) => campaign.masterText(section),
  'notes:masterFind': ({ q }, { campaign }) => campaign.findInMaster(q),
  'notes:masterLink': ({ section, linked }, { campaign }) =>
    campaign.linkMasterSection(section, linked),
  'notes:masterSave': ({ section, blocks }, { campaign }) =>
    campaign.saveMasterSection(section, blocks),
  'notes:masterDocx': async (_, { campaign, core, platform }) => {
    const file = await platform.saveAs('Save the master notes as Word', 'Master notes.docx', WORD);
    if (!file) return null;
    return core.jobs.start(
      { kind: 'notes:masterDocx', title: 'Saving the master notes', campaign },
      async (job) => {
        const blocks = await campaign.wholeMaster();
        const bytes = await job.worker('notes:write', { blocks, names: campaign.cardNames() });
        await replaceFile(file, bytes);
        return file;
      },
    );
  },
  'file:saveDocx': async ({ name, blocks }, { campaign, platform }) => {
    const file = await platform.saveAs(
      'Save as a Word file',
      `${safeFolderName(name, 'Notes')}.docx`,
      WORD,
    );
    if (file) await replaceFile(file, writeDocx(blocks, campaign.cardNames()));
    return file;
  },

  'notedoc:makeCards': ({ id, headings }, { campaign }) => campaign.makeSectionCards(id, headings),
};
