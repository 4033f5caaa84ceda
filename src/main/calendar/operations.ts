/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const calendarOperations = {};
export type CalendarOperations = typeof calendarOperations;
