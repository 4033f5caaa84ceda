import { Button, useMenu } from '@renderer/kit';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { Block } from '@shared/notes/blocks';
import type { NoteDocView } from '@shared/notes/noteDocs';
import type { UnlinkedName } from '@shared/notes/unlinkedNames';
import type { EntityType } from '@shared/store/cardTypes';
import { changeMeta } from '../changeNote';
import { askAddToCard } from './askAddToCard';
import { findOnPage, linkTitle, type Mentions } from './mentions';

interface MentionsListProps {
  doc: NoteDocView;
  blocks: readonly Block[];
  mentions: Mentions;
}

/** Names in a note that could be cards, and notes that it could lead to. */
export function MentionsList({ doc, blocks, mentions: { notes, names } }: MentionsListProps) {
  const ignore = (words: string) =>
    void changeMeta(doc.id, ({ ignore = [], ...meta }) => ({
      ...meta,
      ignore: [...ignore, words.toLowerCase()],
    }));
  return (
    <>
      <p className="hint">Names in this note that are not cards yet, and other notes it names.</p>
      {notes.length + names.length === 0 && <p>Nothing new.</p>}
      {notes.length > 0 && <h3 className="section">Other notes named here</h3>}
      {notes.map((other) => (
        <div key={other.id} className="note-mention">
          <b>{other.title}</b>
          <Button look="link" onClick={() => linkTitle(doc.id, blocks, other)}>
            Link to the note
          </Button>
          <Button look="link" onClick={() => ignore(other.title)}>
            Ignore
          </Button>
        </div>
      ))}
      {names.length > 0 && <h3 className="section">Not a card yet</h3>}
      {names.map((found) => (
        <NameRow key={found.name} found={found} onIgnore={() => ignore(found.name)} />
      ))}
    </>
  );
}

const OFFERED: readonly EntityType[] = [
  'NPC',
  'LOCATION',
  'BUILDING',
  'MONSTER',
  'ITEM',
  'FACTION',
  'OTHER',
];

function NameRow({ found, onIgnore }: { found: UnlinkedName; onIgnore: () => void }) {
  const { name, count, text } = found;
  const make = async (type: EntityType) => {
    const { info } = useWindow.getState();
    const card = await act('entity:create', { boardId: info!.globalBoardId, type, name });
    if (card) say(`Created the ${TYPE_LABELS[type]} card ${name}. It is now linked in the note.`);
  };
  const { button, menu } = useMenu('Make a card', () =>
    OFFERED.map((type) => ({ label: TYPE_LABELS[type], onClick: () => void make(type) })),
  );
  return (
    <div className="note-mention">
      <button
        type="button"
        title="Select to find it in the note (again: the next match)"
        onClick={() => findOnPage(name)}
      >
        <b>{name}</b> <small>{count}×</small>
        <span>{text}</span>
      </button>
      <Button look="link" {...button}>
        Make a card ▾
      </Button>
      {menu}
      <Button
        look="link"
        title="Put this sentence in a box on a card you have (DM Notes, Personality…); the name links to that card from then on"
        onClick={() => askAddToCard(found)}
      >
        Add to a card…
      </Button>
      <Button look="link" onClick={onIgnore}>
        Ignore
      </Button>
    </div>
  );
}
