import { type CSSProperties, Fragment, useContext, useMemo } from 'react';
import { cardTip, useLinkMarks } from './useTextMarks';
import { WordLinksContext } from './wordLinks';

/** A text to read, in which the names of cards are buttons that open them. */
export function LinkedText({ text }: { text: string }) {
  const words = useContext(WordLinksContext);
  const linksOf = useLinkMarks();
  const marks = useMemo(() => linksOf(text), [linksOf, text]);
  if (!words || marks.length === 0) return text;

  /** A line never begins with the comma after a name. */
  const endOf = (to: number) => to + /^[.,;:!?)”’…]*/.exec(text.slice(to, to + 4))![0].length;
  return (
    <>
      {marks.map(({ from, to, card, colour }, at) => (
        <Fragment key={from}>
          {text.slice(at > 0 ? endOf(marks[at - 1]!.to) : 0, from)}
          <span className="linked-name">
            <button
              type="button"
              className="linked"
              style={{ '--tc': colour } as CSSProperties}
              title={cardTip(card)}
              onClick={() => words.show(card.id)}
            >
              {text.slice(from, to)}
            </button>
            {text.slice(to, endOf(to))}
          </span>
        </Fragment>
      ))}
      {text.slice(endOf(marks.at(-1)!.to))}
    </>
  );
}
