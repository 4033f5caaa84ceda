/** Whom the texts of a stat block speak of. */

const SMALL = /^(?:of|the|and|or|in|from|with|an?)$/i;

/** Whoever has a name does such things in a stat block. A place hardly does. */
const VERBS =
  "makes?|can|can't|can’t|has|takes?|moves?|fails?|uses?|is|isn't|isn’t|deals?|casts?|regains?|drops?|must|magically|attacks?|chooses?|lets?|exhales?|touches?|points?|calls?|releases?|beats?|fixes?|turns?|teleports?|knows?|ignores?";
const NO_SUBJECT = 'an?|of|in|near|to|from|at|around|for|by';

/**
 * What a stat block calls its creature: "the brute" for "Hooded Hill Brute", "Gideon" for "Brother Gideon, the Red
 * Widow". A story speaks of "hill brutes", or of others.
 */
export function subjectOf(printed: string): RegExp {
  const words = printed
    .replace(/\s*[,(].*$/, '')
    .replace(/\s+(?:of|from|in) .*$/i, '')
    .split(/\s+/)
    .map((word) => word.toLowerCase().replace(/[^\p{L}'’-]/gu, ''))
    .filter((word) => word.length > 2 && !SMALL.test(word));
  if (words.length === 0) return /(?!)/;
  const nouns = words.map((word) => `${word}(?:'s|’s)?`).join('|');
  const names = words.map((word) => word[0]!.toUpperCase() + word.slice(1)).join('|');
  return new RegExp(
    String.raw`\b[Tt]he (?:[\p{L}'’-]+ ){0,2}(?:${nouns})(?![\p{L}-])|(?<!\b(?:${NO_SUBJECT}) )\b(?:${names})(?=['’]s\b| (?:${VERBS})\b)`,
    'u',
  );
}
