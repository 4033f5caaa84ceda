/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const sessionsOperations = {};
export type SessionsOperations = typeof sessionsOperations;
