import type { EventLink } from '@shared/calendar/events';
import type { CalendarView } from '@shared/calendar/requests';

const GONE = '(gone)';

/** What an event is linked to, in the middle of a sentence. */
export function linkName(cal: CalendarView, link: EventLink): string {
  if (link.kind !== 'secret') return linkedText(cal, link) ?? GONE;
  return `secret “${(linkedText(cal, link) ?? '').slice(0, 40)}”`;
}

/** The same by itself, on a chip. */
export function linkLabel(cal: CalendarView, link: EventLink): string {
  const what = { card: '', secret: 'Secret: ', storyline: 'Storyline: ' }[link.kind];
  return what + (linkedText(cal, link) ?? GONE);
}

function linkedText(cal: CalendarView, { kind, id }: EventLink): string | undefined {
  switch (kind) {
    case 'card':
      return cal.cards.find((card) => card.id === id)?.name;
    case 'secret':
      return cal.secrets.find((secret) => secret.id === id)?.text;
    case 'storyline':
      return cal.storylines.find((storyline) => storyline.id === id)?.title;
  }
}
