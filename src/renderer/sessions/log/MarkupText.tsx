import { LinkedText } from '@renderer/kit';
import { type MarkupRun, markupParts, markupRuns } from '@shared/sessions/logMarkup';
import { Fragment, memo, type ReactNode } from 'react';

const TAGS = { bold: 'b', underline: 'u', italic: 'i' } as const;

/** A note of the session log, formatted, with the names of cards as links. */
export const MarkupText = memo(function MarkupText({ text }: { text: string }) {
  return inOrder(markupParts(text), (part) => {
    switch (part.kind) {
      case 'heading':
        return <h4>{lineOf(part.text)}</h4>;
      case 'line':
        return part.text.trim() ? <p>{lineOf(part.text)}</p> : null;
      default: {
        const List = part.kind === 'bullets' ? 'ul' : 'ol';
        return (
          <List>
            {inOrder(part.items, (item) => (
              <li>{lineOf(item)}</li>
            ))}
          </List>
        );
      }
    }
  });
});

const lineOf = (text: string): ReactNode => inOrder(markupRuns(text), draw);

function draw(run: MarkupRun): ReactNode {
  if (typeof run === 'string') return <LinkedText text={run} />;
  const Tag = TAGS[run.style];
  return <Tag>{inOrder(run.runs, draw)}</Tag>;
}

/** A text is drawn whole each time, so its parts need no other names than their places. */
const inOrder = <T,>(parts: readonly T[], draw: (part: T) => ReactNode): ReactNode[] =>
  // biome-ignore lint/suspicious/noArrayIndexKey: see above
  parts.map((part, at) => <Fragment key={at}>{draw(part)}</Fragment>);
