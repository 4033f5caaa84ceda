import { calendarDefOperations } from './calendar';
import { clockOperations } from './clock';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const calendarOperations = { ...calendarDefOperations, ...clockOperations };
export type CalendarOperations = typeof calendarOperations;
