import { type CSSProperties, Fragment, useContext, useMemo } from 'react';
import { cardTip, useLinkMarks } from './useTextMarks';
import { WordButton } from './WordButton';
import { WordLinksContext } from './wordLinks';

/** A text to read, in which the names of cards are buttons that open them. */
export function LinkedText({ text }: { text: string }) {
  const words = useContext(WordLinksContext);
  const linksOf = useLinkMarks();
  const marks = useMemo(() => linksOf(text), [linksOf, text]);
  if (!words || marks.length === 0) return text;

  return (
    <>
      {marks.map(({ from, to, card, colour }, at) => (
        <Fragment key={from}>
          {text.slice(marks[at - 1]?.to ?? 0, from)}
          <WordButton
            className="linked"
            style={{ '--tc': colour } as CSSProperties}
            title={cardTip(card)}
            onClick={() => words.show(card.id)}
          >
            {text.slice(from, to)}
          </WordButton>
        </Fragment>
      ))}
      {text.slice(marks.at(-1)!.to)}
    </>
  );
}
