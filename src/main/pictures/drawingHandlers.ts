import { letGo } from '@main/ai/askPicture';
import type { HandlersFor } from '@main/shell/handlers';
import type { drawingRequests } from '@shared/pictures/drawingRequests';
import { LIBRARY_EXTENSIONS } from '@shared/pictures/pictureFiles';
import { changePicture, drawCardPicture, suggestPicture } from './drawings';
import { readStyle } from './readStyle';

export const drawingHandlers: HandlersFor<typeof drawingRequests> = {
  'entity:picturePrompt': ({ entityId }, { campaign }) => suggestPicture(campaign, entityId),
  'entity:drawPicture': drawCardPicture,
  'image:update': changePicture,
  'entity:keepPicture': async ({ entityId, pendingId, source }, asked) => {
    const file = asked.campaign.pendingFile(pendingId);
    await asked.campaign.setPicture(entityId, { file, source });
    await letGo(asked, pendingId);
  },
  'image:discard': ({ pendingId }, asked) => letGo(asked, pendingId),

  'style:list': ({ use }, { campaign }) => campaign.styleExamples(use),
  'outline:upload': async (_, { campaign, platform }) => {
    const { filePaths } = await platform.showOpenDialog({
      title: 'Choose a picture to use as the outline',
      buttonLabel: 'Use as outline',
      filters: [{ name: 'Images', extensions: LIBRARY_EXTENSIONS.map((one) => one.slice(1)) }],
    });
    return filePaths[0] ? campaign.addOutlinePicture(filePaths[0]) : null;
  },
  'pictures:readStyle': readStyle,

  'promptTemplates:list': ({ use }, { campaign }) => campaign.promptTemplates(use),
  'promptTemplates:save': (template, { campaign }) => campaign.savePromptTemplate(template),
  'promptTemplates:rename': ({ name, next, use }, { campaign }) =>
    campaign.renamePromptTemplate(name, next, use),
  'promptTemplates:remove': ({ name, use }, { campaign }) =>
    campaign.removePromptTemplate(name, use),
};
