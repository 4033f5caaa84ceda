/** The conditions of a character are one text: any words, between commas, semicolons or line ends. */
export const splitConditions = (text: string): string[] =>
  text
    .split(/[,;\n]/)
    .map((part) => part.trim())
    .filter(Boolean);

/** The text stays as it was typed when the condition isn't in it. */
export function withoutCondition(text: string, condition: string): string {
  const all = splitConditions(text);
  const others = all.filter((one) => one.toLowerCase() !== condition.toLowerCase());
  return others.length < all.length ? others.join(', ') : text;
}

/** Marks of a fight, and what has a field of its own on the sheet. */
const NOT_NOTED = /^(?:exhaustion|no reactions)$|[,;\n]/i;

/** Adds one at the end, if it isn't there. */
export function withCondition(text: string, condition: string): string {
  const isThere = withoutCondition(text, condition) !== text;
  if (isThere || NOT_NOTED.test(condition)) return text;
  return text.trim() ? `${text.trimEnd()}, ${condition}` : condition;
}

/** Nobody keeps these for an hour: who held or stunned them has let go, and they stand up. */
const PASSING = /^(?:prone|grappled|restrained|stunned|paralyzed|incapacitated)$/i;
/** Sleep ends these, with all its hit points. */
const UNTIL_MORNING = /^(?:unconscious|bloodied|concentrating\b.*)$/i;

const HOLDING = /^concentrating\b/i;

/** "Concentrating", or "Concentrating: Bless" */
export const isHolding = (text: string): boolean =>
  splitConditions(text).some((condition) => HOLDING.test(condition));

export const withoutHolding = (text: string): string =>
  isHolding(text)
    ? splitConditions(text)
        .filter((condition) => !HOLDING.test(condition))
        .join(', ')
    : text;

/** Whether somebody can still have a condition after a fight, or after a rest. */
export const outlasts = (condition: string, end: 'fight' | 'short' | 'long'): boolean =>
  !PASSING.test(condition) && !(end === 'long' && UNTIL_MORNING.test(condition));

/** Takes a condition away in every spelling, or adds it at the end. */
export function toggleCondition(text: string, condition: string): string {
  const others = withoutCondition(text, condition);
  return others === text ? [...splitConditions(text), condition].join(', ') : others;
}
