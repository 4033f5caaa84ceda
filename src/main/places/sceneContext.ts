import type { Campaign } from '@main/campaign';
import { formatClock } from '@shared/calendar/clock';
import { activeMoons, moonAt } from '@shared/calendar/moons';
import { type LightWord, skyAt } from '@shared/calendar/sky';
import { weatherAt } from '@shared/calendar/weather';
import { textOf } from '@shared/cards/cards';
import { notesOf } from '@shared/places/places';
import { withoutMarks } from '@shared/sessions/logMarkup';
import { cardsAt, isPlotPoint, isSomebody, withoutCard } from './regionDetail';

/** Where the party is and what surrounds it: what an AI service is told of the moment. */
export interface SceneContext {
  campaignName: string;
  when: string;
  light: LightWord;
  moon: string;
  weather: string;
  place: {
    name: string;
    isOnRoad: boolean;
    /** The place it lies in. */
    inside: string | null;
    /** What the players see there. */
    looks: string;
    notes: string;
  } | null;
  present: { name: string; type: string }[];
  /** The lines of the open log, the oldest first. */
  recent: string[];
  /** What the open log has to be read aloud. */
  current: string;
}

export const sceneContextOperations = {
  sceneContext(this: Campaign): SceneContext {
    const now = this.clockMin();
    const { light } = skyAt(now);
    const def = this.calendar();
    const moons = activeMoons(def).map(
      (moon) => `${moon.name} ${moonAt(def, moon, now).name.toLowerCase()}`,
    );
    const weather = weatherAt(def, this.weatherDays(), now);
    const session = this.openSession();
    return {
      campaignName: this.info().name,
      when: formatClock(now),
      light,
      moon: moons.join(', ') || 'none',
      weather: light === 'daylight' ? weather.day : weather.night,
      ...whereabouts(this),
      recent: session ? linesOf(this, session.id) : [],
      current: session?.scene_text ?? '',
    };
  },
};

function whereabouts(campaign: Campaign): Pick<SceneContext, 'place' | 'present'> {
  const party = campaign.partyNow();
  const placeId = campaign.partyPlaceId();
  if (!placeId) return { place: null, present: [] };
  const { id, name, attributes, parent_id } = campaign.entityRow(placeId);
  const here = cardsAt(campaign, id).filter(({ type }) => type !== 'PC');
  const people = [...here.filter(isSomebody), ...withoutCard(campaign, id)];
  return {
    place: {
      name,
      isOnRoad: !!party?.road,
      inside: parent_id && campaign.nameOf(parent_id),
      looks: textOf(attributes, 'player_notes').trim(),
      notes: notesOf(attributes),
    },
    present: [...people, ...here.filter(isPlotPoint)].map(({ name, type }) => ({
      name,
      type,
    })),
  };
}

const linesOf = (campaign: Campaign, sessionId: string): string[] =>
  campaign
    .toldLines(sessionId)
    .map(({ kind, entity_id, text }) =>
      [kind, entity_id && campaign.nameOf(entity_id), withoutMarks(text)]
        .filter(Boolean)
        .join(': '),
    );
