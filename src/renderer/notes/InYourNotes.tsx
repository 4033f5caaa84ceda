import { Button } from '@renderer/kit';
import { callChannel } from '@renderer/shell/callChannel';
import { useBoard } from '@renderer/shell/useBoard';
import type { NoteMention } from '@shared/notes/requests';
import { useEffect, useState } from 'react';
import { openNoteHeading } from './openNoteHeading';

const MOST_SHOWN = 12;

interface InYourNotesProps {
  entityId: string;
  heading?: string;
}

/** Where the game master's notes name a card. */
export function InYourNotes({ entityId, heading = 'In your notes' }: InYourNotesProps) {
  const mentions = useMentions(entityId);
  if (!mentions) return null;
  const more = mentions.length - MOST_SHOWN;
  return (
    <section className="in-notes" aria-label={heading}>
      <h3 className="section">{heading}</h3>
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

/** Asked for again after every change; null until the first answer. */
function useMentions(entityId: string): NoteMention[] | null {
  const undo = useBoard((s) => s.view?.undo);
  const [mentions, setMentions] = useState<NoteMention[] | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the undo state tells of every change
  useEffect(() => {
    let isCurrent = true;
    void callChannel('notes:mentions', { entityId })
      .catch(() => [])
      .then((answer) => isCurrent && setMentions(answer));
    return () => {
      isCurrent = false;
    };
  }, [entityId, undo]);
  return mentions;
}
