import type { PrepSection } from '@renderer/sessions/prep/prepSections';
import type { PrepLineView, PrepView } from '@shared/sessions/prep';
import { hm } from '@shared/sessions/prepTimes';

/** The sections whose lines are ticked off during play, and what a tick says. */
export const TICK_VERBS: Partial<Record<PrepSection, string>> = {
  scene: 'Played',
  thread: 'Followed up',
  discovery: 'Revealed',
};

/** What stands in small type under a line. */
interface Meta {
  text: string;
  /** The card that it opens. */
  cardId: string | null;
}

/** One line of a prep sheet, as the session tracker shows it. */
export interface TrackerLine {
  id: string;
  /** Empty where the text needs none. */
  name: string;
  /** The card that the name opens. */
  cardId: string | null;
  text: string;
  meta: Meta[];
  done: boolean;
  archived: boolean;
}

/** The lines of one section of a sheet. */
export function sessionLines(prep: PrepView, section: PrepSection): TrackerLine[] {
  switch (section) {
    case 'opening':
      return textLines({ id: 'o', name: '', text: prep.premise });
    case 'recap':
      return textLines(
        { id: 'h', name: 'What happened', text: prep.session?.recap ?? '' },
        { id: 'w', name: 'Want next', text: prep.wantNext },
      );
    default:
      return prep.items.filter(({ kind }) => kind === section).map(lineOf);
  }
}

const textLines = (...texts: Pick<TrackerLine, 'id' | 'name' | 'text'>[]): TrackerLine[] =>
  texts
    .filter(({ text }) => text.trim() !== '')
    .map((line) => ({ ...line, cardId: null, meta: [], done: false, archived: false }));

function lineOf(item: PrepLineView): TrackerLine {
  const { id, kind, title, body, entityId, done, archived } = item;
  return {
    id,
    done,
    archived,
    name: nameOf(item),
    cardId: kind === 'scene' ? null : entityId,
    text: kind === 'npc' ? item.description : title ? body : '',
    meta: metaOf(item),
  };
}

function nameOf({ kind, title, body, entityName }: PrepLineView): string {
  if (kind === 'npc') return entityName || title || 'NPC';
  if (kind === 'scene') return title || 'Scene';
  return title || body || '(empty)';
}

function metaOf(line: PrepLineView): Meta[] {
  const { kind, role, locationId, locationName, targetStart, targetEnd } = line;
  if (kind === 'npc') return role ? [{ text: `Wants: ${role}`, cardId: null }] : [];
  if (kind !== 'scene') return [];
  const start = hm(targetStart);
  const end = targetEnd === null ? '' : `–${hm(targetEnd)}`;
  return [
    ...(locationName ? [{ text: `At ${locationName}`, cardId: locationId }] : []),
    ...(start ? [{ text: start + end, cardId: null }] : []),
  ];
}

/** How many real minutes a scene is planned for. */
export function sceneSpan({ items }: PrepView, itemId: string): number | null {
  const { targetStart = null, targetEnd = null } = items.find(({ id }) => id === itemId) ?? {};
  return targetStart === null || targetEnd === null ? null : targetEnd - targetStart;
}

const DAY_MS = 24 * 60 * 60_000;

/** "Friday, 14 November · tomorrow"; empty for what is no date. */
export function playWhen(date: string | null, now = new Date()): string {
  const day = new Date(`${date}T12:00:00`);
  if (Number.isNaN(day.getTime())) return '';
  const today = new Date(now).setHours(12, 0, 0, 0);
  const written = day.toLocaleDateString('en-GB', {
    weekday: 'long',
    day: 'numeric',
    month: 'long',
  });
  return `${written} · ${daysAway(Math.round((day.getTime() - today) / DAY_MS))}`;
}

function daysAway(days: number): string {
  if (days === 0) return 'today';
  if (days === 1) return 'tomorrow';
  if (days === -1) return 'yesterday';
  return days > 0 ? `in ${days} days` : `${-days} days ago`;
}
