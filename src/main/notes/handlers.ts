import { extname } from 'node:path';
import { openOrFail, orFail } from '@main/basics/openPath';
import { choosePicture } from '@main/pictures/choosePicture';
import type { HandlersFor } from '@main/shell/handlers';
import type { Platform } from '@main/shell/platform/platform';
import { notePlace } from '@shared/notes/noteDocs';
import { NOTE_EXTENSIONS } from '@shared/notes/noteFiles';
import { changedLines } from '@shared/notes/noteLines';
import type { notesRequests } from '@shared/notes/requests';
import { isPictureExtension } from '@shared/pictures/pictureFiles';
import { ASSET_URL_PREFIX } from '@shared/store/assets';
import { writeDocx } from './files/docxWriter';
import { libraryHandlers } from './library/handlers';
import { saveNoteCopy, saveNotePdf } from './saveNoteCopy';

export const notesHandlers: HandlersFor<typeof notesRequests> = {
  ...libraryHandlers,
  'notes:screen': (_, { campaign }) => campaign.notesScreen(),
  'notes:outline': (_, { campaign }) => campaign.noteOutline(),
  'notes:mentions': ({ entityId }, { campaign }) => campaign.noteMentions(entityId),
  'notes:linkedFrom': ({ id }, { campaign }) => campaign.noteLinkedFrom(id),
  'notes:star': ({ id, on }, { campaign }) => campaign.starNote(id, on),
  'notes:order': (order, { campaign }) => campaign.setNoteOrder(order),
  'notes:folder': (action, { campaign }) => campaign.noteFolder(action),
  'notes:import': ({ paths, folder }, { campaign, core }) =>
    core.jobs.start({ kind: 'notes:import', title: 'Importing notes', campaign }, (job) =>
      campaign.importNotes(paths, folder, job),
    ),
  'import:chooseFiles': (_, { platform }) =>
    chooseNotes(platform, 'Choose notes to import', 'Read these'),
  'charsheet:chooseFiles': (_, { platform }) =>
    chooseNotes(platform, 'Import character sheets', 'Import'),

  'notedoc:content': async ({ id }, { campaign }) => {
    const { kind, file, updated_at: updatedAt } = campaign.noteRow(id);
    const url = kind === 'picture' ? ASSET_URL_PREFIX + file : null;
    const isLong = kind === 'pdf' && !campaign.isNoteRead(id);
    return { blocks: isLong ? null : await campaign.noteText(id), url, updatedAt };
  },
  'notedoc:read': ({ id }, { campaign, core }) => {
    const title = `Reading ${campaign.noteRow(id).title}`;
    return core.jobs.start({ kind: 'notedoc:read', key: id, title, campaign }, async (job) => {
      await campaign.noteText(id, job);
    });
  },
  'notedoc:save': async ({ id, blocks, ...options }, { campaign, core, windowId }) => {
    const saved = await campaign.saveNoteText(id, blocks, options);
    // The window may have gone, and hears of it no more.
    void core.typed.letGo(windowId, notePlace(id));
    return saved;
  },
  'notedoc:pickPicture': async (_, { campaign, platform }) => {
    const file = await choosePicture(platform, 'Choose a picture for the note', 'Use picture');
    return file && campaign.storeNoteFile({ file });
  },
  'notedoc:create': ({ title, folder, card, forCard }, { campaign }) =>
    campaign.createNoteDoc(title, writeDocx([]), {
      folder: forCard ? campaign.folderOfCard(forCard) : folder,
      card: forCard ?? card,
    }),
  'notedoc:rename': ({ id, title }, { campaign }) => campaign.renameNoteDoc(id, title),
  'notedoc:duplicate': ({ id }, { campaign }) => campaign.duplicateNoteDoc(id),
  'notedoc:setStatus': ({ id, status }, { campaign }) => campaign.setNoteDocStatus(id, status),
  'notedoc:setFolder': ({ ids, folder }, { campaign }) => campaign.setNoteFolder(ids, folder),
  'notedoc:setMeta': ({ id, meta }, { campaign }) => campaign.setNoteMeta(id, meta),
  'notedoc:restore': async ({ id, file }, { campaign }) =>
    (await campaign.restoreNoteVersion(id, file)).notFollowing,
  'notedoc:combine': ({ ids, title, removeOriginals }, { campaign }) =>
    campaign.combineNotes(ids, title, removeOriginals),

  'notedoc:openInWord': async ({ id }, { campaign }) => {
    const isWord = campaign.noteRow(id).kind === 'word';
    const path = isWord ? await campaign.editCopy(id) : campaign.noteFile(id);
    // A campaign can come from anybody, and other kinds of files are programs.
    const extension = extname(path).toLowerCase();
    if (!NOTE_EXTENSIONS.includes(extension) && !isPictureExtension(extension)) {
      throw new Error(`Corvane opens notes only, and ${extension || 'this'} is none`);
    }
    await openOrFail(path);
  },
  'notedoc:showInFolder': ({ id }, { campaign, platform }) =>
    orFail(platform.showItemInFolder(campaign.noteFile(id))),
  'notedoc:edited': (_, { campaign }) => campaign.editedInWord(),
  'notedoc:takeEdit': async ({ id }, { campaign }) => {
    const before = await campaign.noteTextOrNone(id);
    const { notFollowing } = await campaign.takeWordEdit(id);
    return { changed: changedLines(before, await campaign.noteText(id)), notFollowing };
  },
  'notedoc:saveCopy': ({ id, ...pictures }, { campaign, platform }) =>
    saveNoteCopy(campaign, platform, id, pictures),
  'notedoc:savePdf': ({ id, html }, { campaign, platform }) =>
    saveNotePdf(campaign, platform, id, html),
  'notedoc:reimport': async ({ id }, { campaign, core, platform }) => {
    const { title } = campaign.noteRow(id);
    const [path] = await chooseNotes(platform, `New copy of ${title}`, 'Re-import', false);
    if (!path) return null;
    return core.jobs.start(
      { kind: 'notedoc:reimport', key: id, title: `Reading ${title}`, campaign },
      async (job) => {
        const before = await campaign.noteTextOrNone(id);
        const { notFollowing } = await campaign.replaceNoteFiles([{ id, path }], job);
        return { changed: changedLines(before, await campaign.noteText(id, job)), notFollowing };
      },
    );
  },
  'notedoc:named': ({ names }, { campaign }) => campaign.noteDocsNamed(names),
  'notedoc:replaceFiles': ({ pairs }, { campaign, core }) =>
    core.jobs.start(
      { kind: 'notedoc:replaceFiles', title: 'Re-importing notes', campaign },
      (job) => campaign.replaceNoteFiles(pairs, job),
    ),

  'prep:saveNote': ({ id }, { campaign }) => campaign.savePrepNote(id),
};

async function chooseNotes(
  platform: Platform,
  title: string,
  buttonLabel: string,
  isSeveral = true,
): Promise<string[]> {
  const extensions = NOTE_EXTENSIONS.map((extension) => extension.slice(1));
  const { filePaths } = await platform.showOpenDialog({
    title,
    purpose: 'Choose notes',
    buttonLabel,
    properties: isSeveral ? ['openFile', 'multiSelections'] : ['openFile'],
    filters: [{ name: 'Notes', extensions }],
  });
  return filePaths;
}
