import { briefColour, useTypeColour, WordButton } from '@renderer/kit';
import { TermTip } from '@renderer/reference/TermTip';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { useWindow } from '@renderer/store/useWindow';
import { type Run, runsText } from '@shared/notes/blocks';
import type { Hit } from '@shared/notes/matcher';
import { cutOut, paragraphLinks } from '@shared/notes/paragraphLinks';
import { type CSSProperties, Fragment, type ReactNode, useContext } from 'react';
import { openDoc } from '../library/useOpenNotes';
import { NotePageContext } from './noteWords';

/** The words of a paragraph or table cell, with what links in them. */
export function LinkedRuns({ runs }: { runs: readonly Run[] }) {
  const { words } = useContext(NotePageContext)!;
  const parts: ReactNode[] = [];
  let told = 0;
  for (const hit of paragraphLinks(runs, words.matcher)) {
    parts.push(<Runs key={told} runs={cutOut(runs, told, hit.from)} />);
    parts.push(
      <span key={`${hit.from} link`} data-link={`${hit.from} ${hit.to} ${hit.target}`}>
        <LinkedWords hit={hit} runs={cutOut(runs, hit.from, hit.to)} />
      </span>,
    );
    told = hit.to;
  }
  if (told === 0) return <Runs runs={runs} />;
  parts.push(<Runs key={told} runs={cutOut(runs, told, Number.POSITIVE_INFINITY)} />);
  return parts;
}

export function Runs({ runs }: { runs: readonly Run[] }) {
  // biome-ignore lint/suspicious/noArrayIndexKey: a text is shown as a whole
  return runs.map((run, at) => <Fragment key={at}>{formatted(run)}</Fragment>);
}

function formatted({ text, b, i, u }: Run): ReactNode {
  let words: ReactNode = text;
  if (u) words = <u>{words}</u>;
  if (i) words = <i>{words}</i>;
  return b ? <b>{words}</b> : words;
}

function LinkedWords({ hit: { target }, runs }: { hit: Hit; runs: readonly Run[] }) {
  const { words, peek } = useContext(NotePageContext)!;
  const colourOf = useTypeColour();
  if (target.startsWith('term:')) {
    const term = words.terms.get(target.slice('term:'.length));
    if (!term) return <Runs runs={runs} />;
    return (
      <TermTip
        word={runsText(runs)}
        term={term}
        onOpen={phoneLayout ? undefined : () => peek(target)}
      />
    );
  }
  if (target.startsWith('note:')) {
    return (
      <WordButton
        className="linked"
        title="Open this note"
        onClick={() => openDoc(target.slice('note:'.length))}
      >
        <Runs runs={runs} />
      </WordButton>
    );
  }
  const card = words.cards.get(target);
  return (
    <WordButton
      className="linked"
      style={card && ({ '--tc': briefColour(card, colourOf) } as CSSProperties)}
      onClick={(event) =>
        event.ctrlKey || event.metaKey ? void useWindow.getState().openSheet(target) : peek(target)
      }
    >
      <Runs runs={runs} />
    </WordButton>
  );
}
