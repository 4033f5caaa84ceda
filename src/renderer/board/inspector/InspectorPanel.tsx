import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { CardInspector } from './CardInspector';
import { LinkInspector } from './LinkInspector';
import { NoteInspector } from './NoteInspector';
import { PictureInspector } from './PictureInspector';

/** Edits what is selected on the board, without leaving it. */
export function InspectorPanel() {
  const selection = useWindow((s) => s.selection);
  const { entities, relationships, items } = useWindow((s) => s.view!);
  if (!selection) return <NothingSelected />;

  const { kind, id } = selection;
  const card = kind === 'entity' && findById(entities, id);
  if (card) return <CardInspector key={id} card={card} />;
  const link = kind === 'string' && relationships.find((link) => link.id === id);
  if (link) return <LinkInspector key={id} link={link} />;
  const item = kind === 'note' && items.find((item) => item.id === id);
  if (item && item.kind === 'note') return <NoteInspector key={id} note={item} />;
  if (item && item.kind === 'image') return <PictureInspector key={id} picture={item} />;
  return null; // it left the board
}

const NothingSelected = () => (
  <>
    <p>Select a card, link or note to edit it.</p>
    <p className="hint">
      Turn on Links, then drag a card’s round pin to another card to link them. Shift-drag on the
      board to select several. Delete moves the selection to History.
    </p>
  </>
);
