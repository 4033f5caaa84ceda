/** The answers that a campaign gives again while nothing changed. Windows keep them as well. */
export const keptAnswers = new WeakSet<object>();
