import { openOrFail } from '@main/basics/openPath';
import type { HandlersFor } from '@main/shell/handlers';
import { LIBRARY_EXTENSIONS, MAP_EXTENSIONS } from '@shared/pictures/pictureFiles';
import type { picturesRequests } from '@shared/pictures/requests';
import { choosePicture } from './choosePicture';
import { drawingHandlers } from './drawingHandlers';
import { tokenHandlers } from './tokenHandlers';

const filters = [
  {
    name: 'Pictures and PDFs',
    extensions: [...MAP_EXTENSIONS, '.pdf'].map((extension) => extension.slice(1)),
  },
];

export const picturesHandlers: HandlersFor<typeof picturesRequests> = {
  ...tokenHandlers,
  ...drawingHandlers,

  'pictures:view': (_, { campaign }) => campaign.pictures(),
  'pictures:update': ({ key, patch }, { campaign }) => campaign.updatePicture(key, patch),
  'pictures:addFolder': ({ name }, { campaign }) => campaign.addPictureFolder(name),
  'pictures:upload': async ({ folder }, { campaign, platform }) => {
    const extensions = LIBRARY_EXTENSIONS.map((extension) => extension.slice(1));
    const { filePaths } = await platform.showOpenDialog({
      title: 'Add pictures to the Library',
      buttonLabel: 'Add',
      properties: ['openFile', 'multiSelections'],
      filters: [{ name: 'Images', extensions }],
    });
    return campaign.addPictures(filePaths, folder);
  },
  'style:setStatus': ({ id, status }, { campaign }) => campaign.setLibraryPictureStatus(id, status),

  'entity:pictureDialog': async ({ entityId }, { campaign, platform }) => {
    const file = await choosePicture(platform, 'Choose a picture', 'Use this picture');
    if (file) await campaign.setPicture(entityId, { file });
    return file !== null;
  },
  'entity:usePicture': ({ entityId, path }, { campaign }) =>
    campaign.setPicture(entityId, { path }),
  'entity:removePicture': ({ entityId }, { campaign }) => campaign.setPicture(entityId, null),

  'encounter:pictures': ({ id }, { campaign }) => campaign.encounterPictures(id),
  'encounter:openFolder': async ({ id, file }, { campaign }) => {
    const path = file ? campaign.encounterFile(id, file) : await campaign.makeEncounterFolder(id);
    if (!path) throw new Error('That file is not in the folder any more');
    await openOrFail(path);
  },
  'encounter:addPictures': async ({ id }, { campaign, platform }) => {
    const { filePaths } = await platform.showOpenDialog({
      title: 'Add pictures, maps and PDFs',
      buttonLabel: 'Add',
      properties: ['openFile', 'multiSelections'],
      filters,
    });
    return campaign.addEncounterPictures(id, filePaths);
  },
  'encounter:chooseFolder': async ({ id }, { campaign, platform }) => {
    const folder = await platform.chooseFolder({
      title: 'Copy the pictures of a folder',
      buttonLabel: 'Copy from this folder',
    });
    return folder ? campaign.copyFolderIntoEncounter(id, folder) : null;
  },
  'encounter:replacePicture': async ({ id, name }, { campaign, platform }) => {
    const { filePaths } = await platform.showOpenDialog({
      title: `A new file in place of ${name}`,
      purpose: 'Replace a picture',
      buttonLabel: 'Use this file',
      filters,
    });
    const [file] = filePaths;
    if (file) await campaign.replaceEncounterPicture(id, name, file);
    return file !== undefined;
  },
  'encounter:removePicture': ({ id, name }, { campaign }) =>
    campaign.removeEncounterPicture(id, name),
};
