import { Button } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { openNoteHeading } from './openNoteHeading';

const MOST_SHOWN = 12;

/** Where the game master's notes name a card. */
export function InYourNotes({ entityId }: { entityId: string }) {
  const mentions = useAnswer('notes:mentions', { entityId });
  if (!mentions?.length) return null;
  const more = mentions.length - MOST_SHOWN;
  return (
    <section className="in-notes" aria-label="In your notes">
      <h3 className="section">In your notes</h3>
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
