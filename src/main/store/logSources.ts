/** The source of a line in a session log that a tick wrote: "Met" on a card, "Played" on a prep sheet. */
export const sourceOfTick = (tick: string): string => `tick:${tick}`;

/** What was done or written, where all other lines merely follow the clock and the plans. */
export const IS_DEED = "(source IS NULL OR source LIKE 'tick:%')";
