import { RichJournal } from '@renderer/notes/journal/RichJournal';
import { callChannel } from '@renderer/store/callChannel';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';

export const useDmNotes = () => useAnswer('notes:dm');

/** "DM notes · Session 3", and between sessions only the name. */
export const ofSession = (name: string, number: number | null | undefined): string =>
  number ? `${name} · Session ${number}` : name;

/** The DM notes of the open log, else those between sessions. */
export function DmNotesPage({ label }: { label: string }) {
  const notes = useDmNotes();
  if (!notes) return null;
  const { sessionId, text, blocks } = notes;
  return (
    <RichJournal
      key={sessionId}
      text={text}
      blocks={blocks}
      label={label}
      save={async (text, blocks, before) => {
        await callChannel('notes:set', { text, blocks, before, sessionId });
        void useWindow.getState().refresh();
      }}
    />
  );
}
