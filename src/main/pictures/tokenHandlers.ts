import { readFile } from 'node:fs/promises';
import { openPath } from '@main/basics/openPath';
import { saveCopy } from '@main/basics/saveFile';
import type { Campaign } from '@main/campaign';
import type { HandlersFor } from '@main/shell/handlers';
import type { tokenRequests } from '@shared/pictures/tokenRequests';
import { saveTokens } from './saveTokens';

export const tokenHandlers: HandlersFor<typeof tokenRequests> = {
  'token:list': (_, { campaign }) => campaign.tokens(),
  'token:missing': (_, { campaign }) => campaign.missingTokens(),
  'token:forPicture': ({ picture }, { campaign }) => campaign.tokenForPicture(picture),
  'token:write': async ({ tokens, unreadable }, { campaign }) => {
    campaign.markUnreadable(unreadable);
    for (const { entityId, key, png } of tokens) {
      await campaign.writeToken(entityId, key, Buffer.from(png, 'base64'));
    }
  },
  'token:set': ({ entityId, spec }, { campaign }) => campaign.setToken(entityId, spec),
  'token:setRemoved': ({ entityId, removed }, { campaign }) =>
    campaign.setTokenRemoved(entityId, removed),
  'token:copy': async ({ entityId }, { campaign, platform }) =>
    platform.copyImage(await readFile(drawnToken(campaign, entityId))),
  'token:saveAs': ({ entityId }, { campaign, platform }) =>
    saveCopy(
      platform,
      drawnToken(campaign, entityId),
      `${campaign.nameOf(entityId)} token`,
      'Save the token',
    ),
  'token:saveAll': async ({ entityIds }, { campaign, platform }) => {
    const folder = await saveTokens(campaign, platform.exportsDir(), entityIds);
    await openPath(folder); // without a file manager they are saved all the same
    return folder;
  },
};

function drawnToken(campaign: Campaign, cardId: string): string {
  const file = campaign.tokenFile(cardId);
  if (!file) throw new Error('This token is not drawn yet; open Library › Tokens and try again');
  return file;
}
