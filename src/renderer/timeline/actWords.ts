import { STORYLINE_STATUS_LABELS } from '@shared/board/storylineLooks';
import type { TriggerEffect } from '@shared/timeline/triggers';
import type { ActView, TimelineStoryline, TimelineView } from '@shared/timeline/view';
import { actName, momentText } from '@shared/timeline/words';

type ActLook = 'resolved' | 'awaiting' | 'running' | 'default' | 'plain';

export function actLook(act: ActView, storyline: TimelineStoryline | undefined): ActLook {
  if (act.state === 'resolved' || act.state === 'awaiting') return act.state;
  const status = storyline?.projectedStatus;
  if (act.state === 'running' && status === 'player_active') return 'running';
  const isByItself = status === 'autonomous' && act.defaultOutcomeId && !act.chosenOutcomeId;
  return isByItself ? 'default' : 'plain';
}

/** How an act stands, and whether a trigger moved it. */
export function stateWords(act: ActView): string {
  if (act.shiftedBy === 0) return stateOf(act);
  return `${stateOf(act)} · moved ${act.shiftedBy > 0 ? 'later' : 'earlier'}`;
}

const RESOLVED_BY = {
  dm: '',
  trigger: ' (forced by a trigger)',
  default: ' (by default, not yet approved)',
};

function stateOf({ state, outcomeId, outcomes, resolvedBy }: ActView): string {
  switch (state) {
    case 'resolved': {
      const label = outcomes.find(({ id }) => id === outcomeId)?.label ?? '?';
      return `ended: ${label}${RESOLVED_BY[resolvedBy ?? 'dm']}`;
    }
    case 'awaiting':
      return 'needs your outcome';
    case 'running':
      return 'in progress';
    case 'upcoming':
      return 'not started';
  }
}

/** "14 Hammer 1492 DR · 08:00 → 15 Hammer 1492 DR · 18:00" */
export const spanWords = ({ startMin, endMin }: ActView): string =>
  `${momentText(startMin)} → ${momentText(endMin)}`;

/** What a trigger does, to follow "in that storyline": "move Act II (The bells) later by 2 days". */
export function effectText(view: TimelineView, effect: TriggerEffect): string {
  if (effect.type === 'set_status') {
    return `set the storyline to “${STORYLINE_STATUS_LABELS[effect.status]}”`;
  }
  const act = view.acts.find(({ id }) => id === effect.actId);
  const name = act ? `${actName(act.number)} (${act.title})` : 'an act';
  if (effect.type === 'force_outcome') {
    const outcome = act?.outcomes.find(({ id }) => id === effect.outcomeId);
    return `make ${name} end "${outcome?.label ?? '?'}"`;
  }
  const way = effect.minutes < 0 ? 'earlier' : 'later';
  return `move ${name} ${way} by ${shiftWords(Math.abs(effect.minutes))}`;
}

function shiftWords(minutes: number): string {
  const hours = Math.round((minutes / 60) * 100) / 100;
  if (hours % 24 !== 0) return `${hours} h`;
  return hours === 24 ? '1 day' : `${hours / 24} days`;
}
