import type { Campaign } from '@main/campaign';
import { logError } from '@main/shell/errorLog';
import type { HandlersFor } from '@main/shell/handlers';
import type { sessionsRequests } from '@shared/sessions/requests';

export const sessionsHandlers: HandlersFor<typeof sessionsRequests> = {
  'session:start': (input, { campaign }) => campaign.startSession(input),
  'session:end': ({ id }, { campaign }) => {
    campaign.endSession(id);
    void backUpEvening(campaign);
  },
  'session:continue': ({ id, prepNumber }, { campaign }) =>
    campaign.continueSession(id, { prepNumber }),
  'session:update': ({ id, patch }, { campaign }) => campaign.updateSession(id, patch),
  'session:pause': ({ paused }, { campaign }) => campaign.pauseSession(paused),
  'session:record': ({ mode, prepNumber }, { campaign }) =>
    campaign.recordPending(mode, prepNumber),
  'session:setStatus': ({ id, status }, { campaign }) => campaign.setSessionStatus(id, status),

  'log:view': ({ sessionId }, { campaign }) => campaign.sessionLog(sessionId),
  'log:pending': (_, { campaign }) => campaign.takePending(),
  'log:add': (line, { campaign }) => campaign.addLog(line),
  'log:note': ({ sessionId, after, text }, { campaign }) =>
    campaign.addLogNote(sessionId, after, text),
  'log:move': ({ id, after }, { campaign }) => campaign.moveLogLine(id, after),
  'log:update': ({ id, patch }, { campaign }) => campaign.updateLog(id, patch),
  'log:setStatus': ({ id, status }, { campaign }) => campaign.setLogStatus(id, status),

  'notes:dm': (_, { campaign }) => campaign.dmNotes(),
  'notes:set': (notes, { campaign }) => campaign.setDmNotes(notes),
  'notes:append': ({ text }, { campaign }) => campaign.appendDmNotes(text),

  'prep:create': ({ number }, { campaign }) => campaign.createPrep(number),
  'prep:setStatus': ({ id, status }, { campaign }) => campaign.setPrepStatus(id, status),
  'prepItem:add': ({ prepId, kind, fields }, { campaign }) =>
    campaign.addPrepItem(prepId, kind, fields),
  'prepItem:done': ({ id, done, ...options }, { campaign }) =>
    campaign.setPrepDone(id, done, options),
  'prepItem:setStatus': ({ id, status }, { campaign }) => campaign.setPrepItemStatus(id, status),

  'links:view': (_, { campaign, core }) => {
    const links = campaign.wordLinks();
    core.spelling.setCardWords(links.cards);
    return links;
  },
  'links:set': ({ own, off }, { campaign }) => campaign.setWordLinks(own, off),
  'places:list': (_, { campaign }) => campaign.placeOptions(),
};

/** The evening is over, backed up or not. */
async function backUpEvening(campaign: Campaign): Promise<void> {
  try {
    await campaign.backup();
  } catch (failure) {
    logError("backup at the session's end", failure);
  }
}
