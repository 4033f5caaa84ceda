import { Button, useOnce } from '@renderer/kit';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import { writeNote } from './library/writeNote';
import { notesPlace } from './notesPlace';
import { openNoteHeading } from './openNoteHeading';

const MOST_SHOWN = 12;

/** Where the game master's notes name a card, and a new note about it. */
export function InYourNotes({ entityId }: { entityId: string }) {
  const { answer: mentions, failure } = useAnswerOrFailure('notes:mentions', { entityId });
  const [write, isBusy] = useOnce(async () => {
    const { wordLinks } = useWindow.getState();
    const title = wordLinks?.cards.find(({ id }) => id === entityId)?.name ?? 'New note';
    await writeNote(async () => {
      const id = await act('notedoc:create', { title, forCard: entityId });
      if (id) await notesPlace.goTo({ tab: 'notes' });
      return id;
    });
  });
  if (failure) return <p className="error">{failure}</p>;
  if (!mentions) return null;
  const more = mentions.length - MOST_SHOWN;
  return (
    <section className="in-notes" aria-label="In your notes">
      <h3 className="section">In your notes</h3>
      <Button
        look="link"
        disabled={isBusy}
        title="Creates a notes file linked to this card (in its folder, if one is linked)"
        onClick={() => void write()}
      >
        + New note
      </Button>
      {mentions.length === 0 && <p className="hint">Not named in any notes file yet.</p>}
      {mentions.slice(0, MOST_SHOWN).map(({ docId, title, heading, headingText, text }) => (
        <div key={`${docId} ${heading}`}>
          <Button look="link" title={text} onClick={() => openNoteHeading(docId, heading)}>
            {headingText ? `${title} › ${headingText}` : title}
          </Button>
          <p className="hint">{text}</p>
        </div>
      ))}
      {more > 0 && <p className="hint">and {more} more (Notes › search)</p>}
    </section>
  );
}
