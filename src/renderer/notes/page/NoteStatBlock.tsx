import { Button } from '@renderer/kit';
import { StatBlockView } from '@renderer/stats/StatBlockView';
import { assetUrl } from '@renderer/store/assetUrl';
import { runEncounter } from '@renderer/store/runEncounter';
import { useAnswer, useAnswerOrFailure } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { statBlockOf } from '@shared/store/statBlock';
import { useContext, useState } from 'react';
import { changeBlock } from '../changeNote';
import { AddToEncounter } from './AddToEncounter';
import { NotePageContext } from './noteWords';
import { PieceTools } from './PieceTools';

type StatBlockBlock = Block & { kind: 'stat' };

interface NoteStatBlockProps {
  /** Its place in the note. */
  at: number;
  block: StatBlockBlock;
}

/** The stat block of a card, in the margin or over the width of the text; folded it is one line. */
export function NoteStatBlock({ at, block }: NoteStatBlockProps) {
  const { words, noteId } = useContext(NotePageContext)!;
  const { layout, side } = block;
  const [isOpen, setOpen] = useState(false);
  const card = words.cards.get(block.card);
  const change = (patch: Partial<StatBlockBlock>) =>
    void changeBlock(noteId, { at, block }, () => [{ ...block, ...patch }]);
  const remove = () => void changeBlock(noteId, { at, block }, () => [], 'Stat block removed.');
  if (!card) {
    return (
      <p className="hint">
        That card is gone (History brings it back).{' '}
        <Button look="link" onClick={remove}>
          Take this out
        </Button>
      </p>
    );
  }
  const isBeside = layout === 'beside';
  const isFolded = layout === 'fold';
  const widen = {
    sign: '▭',
    name: isBeside ? 'Full width' : 'Beside the text',
    onPick: () => change({ layout: isBeside ? 'full' : 'beside' }),
  };
  return (
    <aside
      className="note-stat"
      data-layout={layout}
      data-side={side}
      data-open={isOpen || undefined}
    >
      <StatBlockOf card={card} isOpen={isOpen} onOpen={setOpen} />
      <p className="stat-use">
        <Fights cardId={card.id} />
        <AddToEncounter card={card} words={words} isLink />
      </p>
      <PieceTools
        tools={[
          ...(isFolded ? [] : [widen]),
          isFolded
            ? { sign: '+', name: 'Open out (stays open)', onPick: () => change({ layout: 'full' }) }
            : { sign: '−', name: 'Fold to one line', onPick: () => change({ layout: 'fold' }) },
          { sign: '×', name: 'Take the stat block out', onPick: remove },
        ]}
      />
    </aside>
  );
}

/** More encounters than these are no answer to where it fights tonight. */
const MOST_FIGHTS = 3;

/** From the page into the fight that the creature is planned for. */
function Fights({ cardId }: { cardId: string }) {
  const encounters = useAnswer('encounters:of', { entityId: cardId }) ?? [];
  if (encounters.length > MOST_FIGHTS) return null;
  return encounters.map(({ id, name }) => (
    <Button
      key={id}
      look="link"
      title="Opens the fight tracker"
      onClick={() => void runEncounter({ id })}
    >
      Run {name}
    </Button>
  ));
}

interface StatBlockOfProps {
  card: CardBrief;
  isOpen: boolean;
  onOpen: (isOpen: boolean) => void;
}

/** Both forms: which one is seen depends on the layout and on the room beside the text. */
function StatBlockOf({ card: { id, name, picture }, isOpen, onOpen }: StatBlockOfProps) {
  const { answer: sheet, failure } = useAnswerOrFailure('sheet:view', { entityId: id });
  if (failure) return <p className="error">{failure}</p>;
  if (!sheet) return <p className="hint">Loading…</p>;
  const statBlock = statBlockOf(sheet.entity);
  if (!statBlock) {
    return (
      <p className="hint">
        No stat block on this card yet.{' '}
        <Button look="link" onClick={() => void useWindow.getState().openSheet(id)}>
          Open {name}’s sheet
        </Button>
      </p>
    );
  }
  const { ac, hp, cr } = statBlock;
  return (
    <>
      <button
        type="button"
        className="stat-line"
        aria-expanded={isOpen}
        onClick={() => onOpen(!isOpen)}
      >
        {picture && <img src={assetUrl(picture, 96)} alt="" />}
        <b>{name}</b>
        <span>
          AC {ac || '?'} · HP {hp || '?'} · CR {cr || '?'} {isOpen ? '▾' : '▸'}
        </span>
      </button>
      <div className="stat-whole">
        <StatBlockView name={name} statBlock={statBlock} abilities={sheet.abilities} />
      </div>
    </>
  );
}
