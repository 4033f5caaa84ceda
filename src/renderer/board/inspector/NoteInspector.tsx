import { InlineField } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { NOTE_LENGTH } from '@shared/board/boardItemRequests';
import type { ItemView } from '@shared/board/boards';
import { ItemButtons } from './ItemButtons';

/** The selected note. */
export function NoteInspector({ note }: { note: ItemView & { kind: 'note' } }) {
  const { id, content } = note;
  return (
    <>
      <h3 className="section">Note</h3>
      <InlineField
        id={`note-${id}`}
        label="Text"
        hint="Saved when you click away. Ctrl+Enter also saves."
        multiline
        rows={6}
        maxLength={NOTE_LENGTH}
        value={content.text}
        onCommit={(text) => act('note:update', { itemId: id, text })}
      />
      <ItemButtons item={note} removeLabel="Remove note" />
    </>
  );
}
