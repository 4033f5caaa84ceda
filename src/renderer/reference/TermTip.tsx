import { HoverPaper, useHoverCard, WordButton } from '@renderer/kit';
import { useUnits } from '@renderer/store/useWindow';
import { metricText } from '@shared/basics/units';
import type { RulesTerm } from '@shared/reference/rulesTerms';
import { useRef } from 'react';

interface TermTipProps {
  word: string;
  term: RulesTerm;
  /** Shows all of it elsewhere: a press does that, where there is room for it. */
  onOpen?: () => void;
}

/** A word of the rules in a text: what it means shows under the pointer, by key, or after a tap. */
export function TermTip({ word, term, onOpen }: TermTipProps) {
  const place = useRef<HTMLSpanElement>(null);
  const hover = useHoverCard();
  const show = () => hover.show(place.current!);
  const press = () => {
    if (!onOpen) return hover.toggle(place.current!);
    hover.close();
    onOpen();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the word inside is what one reaches and uses
    <span
      ref={place}
      onPointerEnter={(event) => event.pointerType === 'mouse' && show()}
      onPointerLeave={(event) => event.pointerType === 'mouse' && hover.hide()}
      onFocus={(event) => event.target.matches(':focus-visible') && show()}
      onBlur={hover.hide}
    >
      <WordButton className={`term is-${term.kind}`} onClick={press}>
        {word}
      </WordButton>
      {hover.at && (
        <HoverPaper hover={hover} at={hover.at} role="tooltip">
          <TermCard term={term} />
          {onOpen && <small className="term-more">Click: beside the page</small>}
        </HoverPaper>
      )}
    </span>
  );
}

function TermCard({ term: { title, about, short } }: { term: RulesTerm }) {
  return (
    <div className="term-tip">
      <b>{title}</b> <i>{about}</i>
      <p>{metricText(short, useUnits())}</p>
    </div>
  );
}
