/** The first sentences of a text that fit in; the first one is whole, however long it is. */
export function cutToSentences(text: string, limit = 180): string {
  const sentences = text
    .trim()
    .replaceAll(/\s+/g, ' ')
    .match(/[^.!?]+[.!?]+(?=\s|$)\s?|[^.!?]+$|[^.!?]*[.!?]+/g);
  let cut = '';
  for (const sentence of sentences ?? []) {
    if (cut && cut.length + sentence.trimEnd().length > limit) break;
    cut += sentence;
  }
  return cut.trim();
}
