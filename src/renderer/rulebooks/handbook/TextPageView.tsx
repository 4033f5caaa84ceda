import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { bookParts } from '@shared/rulebooks/bookParts';
import { useLayoutEffect, useMemo, useRef } from 'react';

interface TextPageViewProps {
  /** The book's. */
  id: string;
  /** From 1. */
  part: number;
}

/** A part of a book that has no printed pages, set like a rule. */
export function TextPageView({ id, part }: TextPageViewProps) {
  const { answer, failure } = useAnswerOrFailure('notedoc:content', { id });
  const parts = useMemo(() => answer?.blocks && bookParts(answer.blocks), [answer]);
  const shown = parts?.[part - 1];
  const frame = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another part is read from its top
  useLayoutEffect(() => {
    frame.current!.scrollTo(0, 0);
  }, [id, part]);
  return (
    <div ref={frame} className="printed">
      {failure && (
        <p className="problem" role="alert">
          {failure}
        </p>
      )}
      {shown && (
        <article className="read-slip lit-page" aria-label={`Part ${part}`}>
          {shown.heading && <h3>{shown.heading}</h3>}
          {shown.texts.map((text, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: they are only read
            <p key={at}>{text}</p>
          ))}
        </article>
      )}
    </div>
  );
}
