import { Button } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { openNoteHeading } from './openNoteHeading';

const MOST_SHOWN = 12;

interface InYourNotesProps {
  entityId: string;
  heading?: string;
}

/** Where the game master's notes name a card. */
export function InYourNotes({ entityId, heading = 'In your notes' }: InYourNotesProps) {
  const mentions = useAnswer('notes:mentions', { entityId });
  if (!mentions?.length) return null;
  const more = mentions.length - MOST_SHOWN;
  return (
    <section className="in-notes" aria-label={heading}>
      <h3 className="section">{heading}</h3>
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
