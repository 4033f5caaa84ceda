import { useEffect } from 'react';
import { DmNotesPage, ofSession, useDmNotes } from './DmNotesPage';

/** The DM notes in a window of their own. */
export function JournalWindow() {
  const title = ofSession('DM notes', useDmNotes()?.sessionNumber);
  useEffect(() => {
    document.title = `${title} · Corvane`;
  }, [title]);
  return (
    <main className="dw-win dw-alone journal-window">
      <header className="dw-bar">
        <h1 className="dw-title">{title}</h1>
      </header>
      <DmNotesPage label="DM notes" />
      <p className="hint">
        Right-click selected words for size, colour and more. The desk shows the same notes.
      </p>
    </main>
  );
}
