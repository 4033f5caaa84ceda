import { MINUTES_PER_DAY, MINUTES_PER_HOUR, minuteOfDay } from '@shared/calendar/clock';
import { SUNSET_MIN } from '@shared/calendar/sky';
import type { AdvisorNote } from '@shared/sessions/live';

export interface Evening {
  nowMin: number;
  fightsToday: number;
  /** Of all the party's hit points; null while they aren't known. */
  healthPercent: number | null;
  /** The last long rest, else the start of the session; null without either. */
  restedMin: number | null;
  /** The acts that the players are in and that aren't decided yet. */
  acts: { id: string; title: string; endMin: number; isAwaiting: boolean }[];
  /** Storylines whose first act would have begun, had anybody started them. */
  notStarted: { id: string; title: string }[];
}

/** So many fights wear a party down that is below this share of its health. */
const MANY_FIGHTS = 3;
const WORN_PERCENT = 70;
const BADLY_HURT_PERCENT = 40;
const NIGHT_AHEAD_MIN = 4 * MINUTES_PER_HOUR;
/** Who hasn't rested for longer has lived through days that nobody played. */
const RESTED_UNSEEN_MIN = 7 * MINUTES_PER_DAY;
const ACT_AHEAD_MIN = 6 * MINUTES_PER_HOUR;

/** What a game master may overlook while playing. */
export function advise({
  nowMin,
  fightsToday,
  healthPercent,
  restedMin,
  acts,
  notStarted,
}: Evening): AdvisorNote[] {
  const notes: AdvisorNote[] = [];
  const say = (level: AdvisorNote['level'], text: string, actId?: string) =>
    notes.push({ level, text, ...(actId && { actId }) });

  if (healthPercent !== null && fightsToday >= MANY_FIGHTS && healthPercent < WORN_PERCENT) {
    const fights = `The party has had ${fightsToday} fights today and is at ${healthPercent}% health.`;
    say('warn', `${fights} They may not survive another without a rest.`);
  } else if (healthPercent !== null && healthPercent < BADLY_HURT_PERCENT) {
    say('warn', `The party is badly hurt (${healthPercent}% health).`);
  }

  const toSunset = SUNSET_MIN - minuteOfDay(nowMin);
  if (toSunset > 0 && toSunset <= NIGHT_AHEAD_MIN) {
    const hours = inHours(toSunset);
    say('info', hours ? `Night falls in about ${hours} h.` : 'Night falls within the hour.');
  }

  const awake = restedMin === null ? 0 : nowMin - restedMin;
  if (awake >= MINUTES_PER_DAY && awake < RESTED_UNSEEN_MIN) {
    say('info', `No long rest for ${Math.floor(awake / MINUTES_PER_HOUR)} hours.`);
  }

  for (const { id, title, endMin, isAwaiting } of acts) {
    const left = endMin - nowMin;
    if (isAwaiting) say('warn', `${title} has ended and needs your outcome.`, id);
    else if (left > 0 && left <= ACT_AHEAD_MIN) {
      say('info', `${title} ends in about ${Math.max(1, inHours(left))} h.`);
    }
  }
  for (const { id: storylineId, title } of notStarted) {
    const text = `${title} isn’t started: its acts pass, and nothing in them happens.`;
    notes.push({ level: 'info', text, storylineId });
  }
  return notes;
}

const inHours = (minutes: number): number => Math.round(minutes / MINUTES_PER_HOUR);
