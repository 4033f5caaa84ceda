/** One kind of what a line in a session log can follow, with the id of the one that it follows. */
const kindOfSource = (kind: string) => ({
  of: (id: string): string => `${kind}:${id}`,
  /** The id in such a source; null for any other. */
  idIn: (source: string | null): string | null =>
    source?.startsWith(`${kind}:`) ? source.slice(kind.length + 1) : null,
  /** For a query. */
  isIt: `source LIKE '${kind}:%'`,
});

/** What a line in a session log follows; it is null for what was done or written. */
export const logSource = {
  /** Time that passed by hand. */
  clock: 'clock',
  /** An event of the calendar that has begun. */
  event: kindOfSource('event'),
  /** How an act ended. */
  act: kindOfSource('act'),
  /** What was ticked: "Met" on a card, "Played" on a prep sheet. */
  tick: kindOfSource('tick'),
};

export const IS_OF_CLOCK = `source = '${logSource.clock}'`;

/** What was done or written, where all other lines merely follow the clock and the plans. */
export const IS_DEED = `(source IS NULL OR ${logSource.tick.isIt})`;
