/** A name or a text as searches compare it: whoever types has neither its accents nor its apostrophe at hand. */
export const comparable = (text: string): string =>
  text.toLowerCase().replaceAll('’', "'").normalize('NFD').replace(/\p{M}/gu, '');

/** The rank of a name that doesn't hold the text. */
export const NO_MATCH = 3;

/**
 * How well a typed text fits a name, 0 the best: the name begins so ("The" aside), one of its words
 * does, or it is somewhere in it. Both are in lower case. Everything that is picked by its name ranks so.
 */
export function nameRank(name: string, text: string): number {
  if (name.startsWith(text) || name.replace(/^(the|an?) /, '').startsWith(text)) return 0;
  if (name.includes(` ${text}`)) return 1;
  return name.includes(text) ? 2 : NO_MATCH;
}
