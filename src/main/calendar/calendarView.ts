import type { Campaign } from '@main/campaign';
import { tiesOf } from '@main/cards/cardViews';
import { PLAN } from '@main/timeline/timeline';
import { groupBy } from '@shared/basics/groupBy';
import type { CalendarAct, CalendarView } from '@shared/calendar/requests';

const CARDS_FOR_EVENTS = Symbol('cards for events');
const CALENDAR_VIEW = Symbol('calendar view');
const ACTS_ON_THE_CALENDAR = Symbol('acts on the calendar');
const SECRETS_FOR_EVENTS = Symbol('secrets for events');
const STORYLINES_FOR_EVENTS = Symbol('storylines for events');

export const calendarViewOperations = {
  /** The calendar with all that can stand on it or be linked to an event. */
  calendarView(this: Campaign): CalendarView {
    const def = this.calendar();
    const tables = ['session', 'entity', 'secret', ...STORY] as const;
    return this.whileSame(tables, CALENDAR_VIEW, () => ({
      def,
      isPlayed: this.isPlayed(),
      events: this.calendarEvents().filter(({ status }) => status !== 'defunct'),
      weather: this.weatherDays(),
      dateWordsOff: this.dateWordsOff(),
      acts: this.whileSame(STORY, ACTS_ON_THE_CALENDAR, () => actsOnCalendar(this)),
      cards: this.madeOfEach(CARDS_FOR_EVENTS, this.cardRefs(), (card) =>
        card.status === 'stashed' ? null : card,
      ),
      secrets: this.whileSame(['secret'], SECRETS_FOR_EVENTS, () =>
        [...this.secretMap().values()].map(({ id, text }) => ({ id, text })),
      ),
      storylines: this.whileSame(['storyline'], STORYLINES_FOR_EVENTS, () =>
        numberedStorylines(this),
      ),
    }));
  },
};

const STORY = [...PLAN, 'act_entity'] as const;

function numberedStorylines(campaign: Campaign): CalendarView['storylines'] {
  return campaign
    .rows('storyline', 'removed = 0 ORDER BY rowid')
    .map(({ id, title }, at) => ({ id, title, number: at + 1 }));
}

/** At the times that triggers have moved them to, as the timeline shows them. */
function actsOnCalendar(campaign: Campaign): CalendarAct[] {
  const { storylines, acts } = campaign.timeline();
  const titles = new Map(storylines.map(({ storylineId, title }) => [storylineId, title]));
  const cardsOf = groupBy(tiesOf(campaign, 'act_entity'), ([, actId]) => actId);
  return acts.map(({ id, storylineId, title, startMin, endMin, number }) => ({
    id,
    storylineId,
    title,
    startMin,
    endMin,
    number,
    storyTitle: titles.get(storylineId)!,
    cardIds: (cardsOf.get(id) ?? []).map(([cardId]) => cardId),
  }));
}
