import { type DateWords, DateWordsContext, openDialog } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { findDateWords } from '@shared/calendar/dateWords';
import { type ReactNode, useMemo } from 'react';
import { openEvent } from '../events/openEvent';
import { useToday } from '../useToday';
import { DateWordDialog } from './DateWordDialog';
import { eventsOfCard, isFromPhrase, type LinkedCard } from './eventFromText';

/** Fields that tell of what has been. */
const PAST_FIELDS = /history|background|backstory|past|recap/i;

interface CardTextContextProps extends LinkedCard {
  children: ReactNode;
}

/** Lets the texts of one card, below it, mark the dates they name and put them into the calendar. */
export function CardTextContext({ entityId, entityName, children }: CardTextContextProps) {
  const today = useToday();
  const def = useWindow((s) => s.calendar?.def);
  const events = useWindow((s) => s.calendar?.events);
  const off = useWindow((s) => s.calendar?.dateWordsOff[entityId]);

  const words = useMemo((): DateWords | null => {
    if (!def || !events) return null;
    const card = { entityId, entityName };
    const ofCard = eventsOfCard(events, entityId);
    const eventOf = (phrase: string) => ofCard.find((event) => isFromPhrase(event, phrase));
    const find = (text: string) => findDateWords(def, text, today * MINUTES_PER_DAY);
    return {
      find: (line, field) =>
        PAST_FIELDS.test(field)
          ? []
          : find(line)
              .filter(({ phrase }) => !off?.includes(phrase.toLowerCase()))
              .map((date) => ({ ...date, added: eventOf(date.phrase) !== undefined })),
      open: ({ phrase, day }, place) => {
        const event = eventOf(phrase);
        if (event) return openEvent({ event });
        const word = { ...place, phrase, day, found: phrase };
        openDialog((onClose) => <DateWordDialog word={word} card={card} onClose={onClose} />);
      },
      add: (phrase, place) => {
        const [first] = find(phrase);
        const word = { ...place, phrase, day: first?.day ?? today + 1, found: first?.phrase };
        openDialog((onClose) => <DateWordDialog word={word} card={card} onClose={onClose} />);
      },
    };
  }, [def, events, off, today, entityId, entityName]);
  return <DateWordsContext value={words}>{children}</DateWordsContext>;
}
