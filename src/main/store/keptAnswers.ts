/**
 * The answers that a campaign gives again while nothing changed, each with a number. A window that
 * still holds the answer of that number need not be sent it again.
 */
const tags = new WeakMap<object, number>();

// A window can outlive the core: the numbers of the next one must be others.
let lastTag = Date.now() * 1000;

export function tagAnswer(answer: unknown): void {
  if (typeof answer === 'object' && answer !== null) tags.set(answer, ++lastTag);
}

export const tagOf = (answer: unknown): number | undefined =>
  typeof answer === 'object' && answer !== null ? tags.get(answer) : undefined;
