import type { Campaign } from '@main/campaign';
import { STORYLINE_STATUS_LABELS } from '@shared/board/storylineLooks';
import { type ActChange, type ActState, whatIf } from '@shared/timeline/engine';
import type { TimelineView, WhatIfView } from '@shared/timeline/view';
import { actName, momentText } from '@shared/timeline/words';

export const whatIfOperations = {
  /** What would come out differently if an act ended with this outcome. Nothing is changed. */
  whatIf(this: Campaign, actId: string, outcomeId: string): WhatIfView {
    this.calendar(); // The sentences show dates.
    const view = this.timeline();
    const plan = this.engineInput(this.timelineRows(), view.nowMin);
    const { acts, storylines } = whatIf(plan, actId, outcomeId);
    const titles = new Map(view.storylines.map(({ storylineId, title }) => [storylineId, title]));
    const statusLines = storylines.map(({ storylineId, before, after }) => {
      const [now, instead] = [after, before].map((status) =>
        inASentence(STORYLINE_STATUS_LABELS[status]),
      );
      return `${titles.get(storylineId)}: ${now} instead of ${instead}`;
    });
    return { actId, outcomeId, lines: [...acts.map(lineFor(view, titles)), ...statusLines] };
  },
};

const STATE_WORDS: Record<ActState, string> = {
  upcoming: 'not started',
  running: 'in progress',
  resolved: 'over',
  awaiting: 'waiting for your outcome',
};

function lineFor(view: TimelineView, titles: Map<string, string>): (change: ActChange) => string {
  const acts = new Map(view.acts.map((act) => [act.id, act]));
  return ({ actId, field, before, after }) => {
    const { storylineId, number, title, outcomes } = acts.get(actId)!;
    const name = `${titles.get(storylineId)} · ${actName(number)} (${title})`;
    const labelOf = (outcomeId: string) =>
      outcomes.find(({ id }) => id === outcomeId)?.label ?? '?';
    switch (field) {
      case 'outcomeId': {
        const ending = after ? labelOf(after) : 'with no outcome yet';
        return `${name}: ends “${ending}” instead of “${before ? labelOf(before) : 'no outcome yet'}”`;
      }
      case 'startMin':
        return `${name}: starts ${momentText(after)} instead of ${momentText(before)}`;
      case 'endMin':
        return `${name}: ends ${momentText(after)} instead of ${momentText(before)}`;
      case 'state':
        return `${name}: ${STATE_WORDS[after]} instead of ${STATE_WORDS[before]}`;
    }
  };
}

const inASentence = (label: string) => label.charAt(0).toLowerCase() + label.slice(1);
