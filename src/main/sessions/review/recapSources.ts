import type { Campaign } from '@main/campaign';
import { formatClock } from '@shared/calendar/clock';
import { withoutMarks } from '@shared/sessions/logMarkup';
import { factsText } from '@shared/sessions/summary';
import { draftPlayerRecap, nameHider } from './playerRecap';
import { sessionFacts } from './sessionFacts';

/** What a recap is written from. */
export interface RecapSources {
  number: number;
  log: string;
  /** The game master's own notes of the evening. */
  notes: string;
  /** The recap as it is. */
  current: string;
  facts: string;
  playerSafe: boolean;
}

/** For the players' version nothing goes along that the party doesn't know. */
export function recapSources(
  campaign: Campaign,
  sessionId: string,
  playerSafe: boolean,
): RecapSources {
  const { number, dm_notes, recap, player_recap } = campaign.sessionRow(sessionId);
  if (playerSafe) {
    const log = draftPlayerRecap(campaign, sessionId);
    const current = nameHider(campaign)(player_recap);
    return { number, log, notes: '', current, facts: '', playerSafe };
  }
  return {
    number,
    log: logOf(campaign, sessionId),
    notes: dm_notes,
    current: recap,
    facts: factsText(sessionFacts(campaign, sessionId)),
    playerSafe,
  };
}

const logOf = (campaign: Campaign, sessionId: string): string =>
  campaign
    .toldLines(sessionId)
    .map(({ at_min, kind, entity_id, text }) => {
      const what = [entity_id && campaign.nameOf(entity_id), withoutMarks(text)].filter(Boolean);
      return `${formatClock(at_min)} (${kind}): ${what.join(': ')}`;
    })
    .join('\n');
