/** The start of a text that is longer than so many characters, with a sign that more follows. */
export function shortened(text: string, most: number): string {
  if (text.length <= most) return text;
  const wordEnd = text.lastIndexOf(' ', most);
  return `${startOf(text, wordEnd > most / 2 ? wordEnd : most)}…`;
}

/** So many characters of a text: an emoji, which counts as two, is left out rather than cut in half. */
export const startOf = (text: string, count: number): string =>
  text.slice(0, count).replace(/\p{Surrogate}$/u, '');
