import { boardRequests } from '@shared/board/requests';
import { calendarRequests } from '@shared/calendar/requests';
import { cardsRequests } from '@shared/cards/requests';
import { combatRequests } from '@shared/combat/requests';
import { deskRequests } from '@shared/desk/requests';
import { notesRequests } from '@shared/notes/requests';
import { placesRequests } from '@shared/places/requests';
import { rulebooksRequests } from '@shared/rulebooks/requests';
import { sessionsRequests } from '@shared/sessions/requests';
import type { AnswerOf, InputOf, RequestTable } from '@shared/shell/contract';
import { shellRequests } from '@shared/shell/requests';
import { statsRequests } from '@shared/stats/requests';
import { storeRequests } from '@shared/store/requests';
import { timelineRequests } from '@shared/timeline/requests';

/** Every request that a window can send. A name declared in two tables stops the start. */
export const requests: Requests = gather(
  shellRequests,
  storeRequests,
  cardsRequests,
  boardRequests,
  timelineRequests,
  calendarRequests,
  sessionsRequests,
  placesRequests,
  combatRequests,
  deskRequests,
  notesRequests,
  rulebooksRequests,
  statsRequests,
);

type Requests = typeof shellRequests &
  typeof storeRequests &
  typeof cardsRequests &
  typeof boardRequests &
  typeof timelineRequests &
  typeof calendarRequests &
  typeof sessionsRequests &
  typeof placesRequests &
  typeof combatRequests &
  typeof deskRequests &
  typeof notesRequests &
  typeof rulebooksRequests &
  typeof statsRequests;

export type RequestName = keyof Requests & string;
export type RequestInput<Name extends RequestName> = InputOf<Requests[Name]>;
export type RequestAnswer<Name extends RequestName> = AnswerOf<Requests[Name]>;

function gather(...tables: RequestTable[]): Requests {
  const all: RequestTable = {};
  for (const table of tables) {
    for (const [name, channel] of Object.entries(table)) {
      if (name in all) throw new Error(`The request ${name} is declared twice`);
      all[name] = channel;
    }
  }
  return all as Requests;
}
