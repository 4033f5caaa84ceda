import type { Campaign } from '@main/campaign';
import { tiesOf } from '@main/cards/cardViews';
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
    const tables = ['campaign_settings', 'session', 'entity', 'secret', ...STORY] as const;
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

const STORY = ['act', 'storyline', 'act_entity'] as const;

function numberedStorylines(campaign: Campaign): CalendarView['storylines'] {
  return campaign
    .rows('storyline', 'removed = 0 ORDER BY rowid')
    .map(({ id, title }, at) => ({ id, title, number: at + 1 }));
}

function actsOnCalendar(campaign: Campaign): CalendarAct[] {
  const storylines = new Map(numberedStorylines(campaign).map((story) => [story.id, story]));
  const numbers = new Map(campaign.numberedActs().map(({ id, number }) => [id, number]));
  const cardsOf = groupBy(tiesOf(campaign, 'act_entity'), ([, actId]) => actId);
  return campaign.rows('act', "status = 'active' ORDER BY start_min, rowid").flatMap((act) => {
    const story = storylines.get(act.storyline_id);
    if (!story) return [];
    return [
      {
        id: act.id,
        storylineId: story.id,
        title: act.title,
        startMin: act.start_min,
        endMin: act.end_min,
        number: numbers.get(act.id) ?? 1,
        storyTitle: story.title,
        cardIds: (cardsOf.get(act.id) ?? []).map(([cardId]) => cardId),
      },
    ];
  });
}
