/** All but the last word or two before a hit. */
const LONG_BEGINNING = /^.{12,}?\s(\S*\s?\S{0,10}\s?)$/s;

interface FoundProps {
  text: string;
  words: string;
  /** Where there is room for a few words only: the hit is among the first. */
  short?: boolean;
}

/** The words around a hit, with the hit marked. */
export function Found({ text, words, short }: FoundProps) {
  const pattern = words
    .trim()
    .replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
    .replace(/\s+/g, '\\s+');
  if (!pattern) return text;
  return text.split(new RegExp(`(${pattern})`, 'i')).map((piece, at) =>
    at === 0 && short ? (
      piece.replace(LONG_BEGINNING, '…$1')
    ) : at % 2 === 1 ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: they have no other name
      <mark key={at}>{piece}</mark>
    ) : (
      piece
    ),
  );
}
