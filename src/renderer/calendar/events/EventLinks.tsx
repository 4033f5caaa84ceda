import { Chip, GroupedPicker, groupCards, type PickGroup, useTypeColour } from '@renderer/kit';
import type { EventLink } from '@shared/calendar/events';
import type { CalendarView } from '@shared/calendar/requests';
import { useMemo } from 'react';
import { linkLabel } from './linkName';

interface EventLinksProps {
  id: string;
  calendar: CalendarView;
  links: readonly EventLink[];
  onChange: (links: EventLink[]) => void;
}

/** The cards, secrets and storylines that an event is about. */
export function EventLinks({ id, calendar, links, onChange }: EventLinksProps) {
  const colourOf = useTypeColour();
  const groups = useMemo(() => linkGroups(calendar), [calendar]);
  const add = (picked: string) => {
    const at = picked.indexOf(':');
    const link = { kind: picked.slice(0, at), id: picked.slice(at + 1) } as EventLink;
    if (!links.some((other) => isSame(other, link))) onChange([...links, link]);
  };
  return (
    <div className="field">
      <label htmlFor={id}>Linked to</label>
      {links.length > 0 && (
        <div className="event-links">
          {links.map((link) => {
            const card = link.kind === 'card' && calendar.cards.find(({ id }) => id === link.id);
            return (
              <Chip
                key={`${link.kind}:${link.id}`}
                colour={card ? colourOf(card.type) : undefined}
                name={linkLabel(calendar, link)}
                removeLabel="Remove link"
                onRemove={() => onChange(links.filter((other) => other !== link))}
              />
            );
          })}
        </div>
      )}
      <GroupedPicker
        id={id}
        button="+ Link a card, secret or storyline…"
        groups={groups}
        onPick={add}
        disabled={links.length >= 50}
      />
      <span className="hint">The event shows in each linked card’s Dates box.</span>
    </div>
  );
}

const isSame = (a: EventLink, b: EventLink) => a.kind === b.kind && a.id === b.id;

function linkGroups({ cards, secrets, storylines }: CalendarView): PickGroup[] {
  const groups = [
    ...groupCards(cards, ({ id }) => `card:${id}`),
    {
      title: 'Secrets',
      items: secrets.map(({ id, text }) => ({ value: `secret:${id}`, label: text.slice(0, 80) })),
    },
    {
      title: 'Storylines',
      items: storylines.map(({ id, title }) => ({ value: `storyline:${id}`, label: title })),
    },
  ];
  return groups.filter(({ items }) => items.length > 0);
}
