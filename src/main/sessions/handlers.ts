import type { HandlersFor } from '@main/shell/handlers';
import { backUp } from '@main/store/backUp';
import { startGenerator } from '@shared/combat/generators';
import type { sessionsRequests } from '@shared/sessions/requests';
import type { TakenBack } from '@shared/sessions/review';
import { sessionsAiHandlers } from './ai/handlers';
import { draftPlayerRecap } from './review/playerRecap';
import { summaryDraft } from './review/sessionFacts';

const generator = startGenerator(Math.random);

export const sessionsHandlers: HandlersFor<typeof sessionsRequests> = {
  'session:start': (input, { campaign }) => campaign.startSession(input),
  'session:end': ({ id }, { campaign, core }) => {
    campaign.endSession(id);
    backUp(core, campaign);
  },
  'session:continue': ({ id, prepNumber }, { campaign }) =>
    campaign.continueSession(id, { prepNumber }),
  'session:update': ({ id, patch }, { campaign }) => campaign.updateSession(id, patch),
  'session:pause': ({ paused }, { campaign }) => campaign.pauseSession(paused),
  'session:record': ({ mode, prepNumber }, { campaign }) =>
    campaign.recordPending(mode, prepNumber),
  'session:setStatus': ({ id, status }, { campaign }) => campaign.setSessionStatus(id, status),

  'log:view': ({ sessionId }, { campaign }) => campaign.sessionLog(sessionId),
  'log:lines': ({ sessionId, from, gone }, { campaign }) => campaign.logPage(sessionId, from, gone),
  'log:pending': (_, { campaign }) => campaign.takePending(),
  'log:add': (line, { campaign }) => campaign.addLog(line),
  'log:note': ({ sessionId, after, text }, { campaign }) =>
    campaign.addLogNote(sessionId, after, text),
  'log:move': ({ id, after }, { campaign }) => campaign.moveLogLine(id, after),
  'log:update': ({ id, patch }, { campaign }) => campaign.updateLog(id, patch),
  'log:setStatus': ({ id, status }, { campaign }) => campaign.setLogStatus(id, status),

  'live:view': (_, { campaign }) => campaign.live(),
  'live:where': (_, { campaign }) => campaign.liveWhere(),
  'live:setPlace': ({ locationId }, { campaign }) => campaign.sayPartyPlace(locationId),
  'live:setHeading': ({ locationId }, { campaign }) => campaign.setHeading(locationId),

  'notes:dm': (_, { campaign }) => campaign.dmNotes(),
  'notes:set': (notes, { campaign }) => campaign.typeDmNotes(notes),
  'notes:append': ({ text }, { campaign }) => campaign.appendDmNotes(text),

  'prep:sheets': (_, { campaign }) => campaign.prepSheets(),
  'prep:screen': (_, { campaign }) => campaign.prepScreen(),
  'prep:view': ({ number }, { campaign }) => campaign.prepFor(number),
  'prep:saveAs': ({ id }, { campaign }) => campaign.savePrepAs(id),
  'prep:update': ({ id, patch }, { campaign }) => campaign.updatePrep(id, patch),
  'session:setDate': ({ sessionId, date }, { campaign }) =>
    campaign.setSessionDate(sessionId, date),
  'prep:bringThreads': ({ prepId }, { campaign }) => campaign.bringThreads(prepId),
  'prep:makeCard': ({ itemId, type }, { campaign }) => campaign.cardFromPrepLine(itemId, type),
  'prep:spread': ({ prepId }, { campaign }) => campaign.spreadSceneTimes(prepId),
  'prep:rollNames': ({ count }) => Array.from({ length: count }, generator.rollName),
  'prep:create': ({ number }, { campaign }) => campaign.createPrep(number),
  'prep:setStatus': ({ id, status }, { campaign }) => campaign.setPrepStatus(id, status),
  'prepItem:add': ({ prepId, kind, fields }, { campaign }) =>
    campaign.addPrepItem(prepId, kind, fields),
  'prepItem:update': ({ id, patch }, { campaign }) => campaign.updatePrepItem(id, patch),
  'prepItem:move': ({ id, direction }, { campaign }) => campaign.movePrepItem(id, direction),
  'prepItem:done': ({ id, done, ...options }, { campaign }) =>
    campaign.setPrepDone(id, done, options),
  'prepItem:setStatus': ({ id, status }, { campaign }) => campaign.setPrepItemStatus(id, status),
  'scene:list': (_, { campaign }) => campaign.allScenes(),
  'scene:move': ({ id, prepId }, { campaign }) => campaign.moveScene(id, prepId),
  'scene:copy': ({ id, prepId }, { campaign }) => campaign.copyScene(id, prepId),
  'scene:archive': ({ id, archived }, { campaign }) => campaign.archiveScene(id, archived),

  'review:view': ({ sessionId }, { campaign }) => campaign.review(sessionId),
  'review:decide': ({ sessionId, ...decision }, { campaign }) =>
    campaign.decide(sessionId, decision),
  'review:approveAll': ({ sessionId }, { campaign }) => campaign.approveAllUnflagged(sessionId),
  'review:feedback': ({ logId, feedback }, { campaign }) => campaign.setFeedback(logId, feedback),
  'review:undoes': ({ sessionId }, { campaign }) => campaign.undoneWithSession(sessionId),
  'review:undoSession': ({ sessionId, newestId }, { campaign, core }) => {
    const title = `Taking back session ${campaign.sessionRow(sessionId).number}`;
    const done = ({ label }: TakenBack) => label;
    return core.jobs.start(
      { kind: 'review:undoSession', key: sessionId, title, campaign, done },
      async (job) => {
        job.progress('Making a copy first');
        await campaign.backup(job);
        return campaign.undoSession(sessionId, newestId);
      },
    );
  },
  'review:draftPlayerRecap': ({ sessionId }, { campaign }) => draftPlayerRecap(campaign, sessionId),
  'review:recapToNotes': ({ sessionId, text }, { campaign }) =>
    campaign.recapToNotes(sessionId, text),
  'session:summaryDraft': ({ sessionId }, { campaign }) => summaryDraft(campaign, sessionId),

  'players:view': (_, { campaign }) => campaign.playersView(),

  'links:view': (_, { campaign, core }) => {
    const links = campaign.wordLinks();
    core.spelling.setCardWords(links.cards);
    return links;
  },
  'links:set': ({ own, off }, { campaign }) => campaign.setWordLinks(own, off),
  'places:list': (_, { campaign }) => campaign.placeOptions(),

  ...sessionsAiHandlers,
};
