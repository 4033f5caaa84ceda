import { Button, InlineField, openDialog, PlayDate } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import { useAnswer, useAnswerOrFailure } from '@renderer/store/useAnswer';
import { act, query, say, useWindow } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import { guessedHeadings, withHeadings } from '@shared/notes/findHeadings';
import type { LogNotes } from '@shared/notes/libraryRequests';
import { headingsOf } from '@shared/notes/noteLines';
import { blocksToText, textToBlocks } from '@shared/notes/plainText';
import { MOST_RECAP } from '@shared/sessions/logTexts';
import { useEffect, useMemo, useRef } from 'react';
import { FindHeadingsDialog } from '../contents/FindHeadingsDialog';
import { RichJournal } from '../journal/RichJournal';
import { NoteHeadings } from '../library/NoteHeadings';
import { type Jump, openNote } from '../library/useOpenNotes';
import { WrittenText } from '../master/WrittenText';
import { SessionSummary } from './SessionSummary';

interface LogPageProps {
  /** The log's; null for the notes between sessions. */
  id: string | null;
  jump: Jump | null;
}

/** The DM notes of an evening with what happened then, or those between sessions. */
export function LogPage({ id, jump }: LogPageProps) {
  const sessions = useAnswer('notes:logs')?.sessions;
  const { answer: notes, failure } = useAnswerOrFailure('notes:log', { id });
  const book = useRef<HTMLDivElement>(null);
  const shown = useRef<Jump>(null);
  const headings = useMemo(() => headingsOf(textToBlocks(notes?.text ?? '')), [notes?.text]);
  useEffect(() => {
    if (!notes || !jump || jump === shown.current) return;
    shown.current = jump;
    showHeading(book.current!, headings[jump.heading]?.text);
  }, [notes, jump, headings]);

  if (failure) return <p className="loading">This session is gone.</p>;
  if (!notes || !sessions) return <p className="loading">Loading…</p>;
  const session = sessions.find((session) => session.id === id);
  const running = sessions.find(({ isRunning }) => isRunning);
  const name = session ? `Session ${session.number}` : 'DM notes between sessions';
  return (
    <div className="log-page" ref={book}>
      <header>
        <h1>{session?.title || name}</h1>
        {(session ? session.isRunning : !running) && (
          <Button
            look="bar"
            aria-label="Open these notes in their own window"
            title="Open these notes in their own window; drag it to another screen"
            onClick={() => void query('notes:popout')}
          >
            ⧉
          </Button>
        )}
        <Button onClick={() => void saveAsWord(id, session ? `${name} ${session.title}` : name)}>
          Save as Word…
        </Button>
        {session && <PlayedOn session={session} />}
      </header>
      <div className="log-cols">
        <main>
          {session && <Summary session={session} recap={notes.recap} />}
          {session && <h2>DM notes</h2>}
          {!session && running ? (
            <>
              <p className="hint">
                A session is running: Session Notes on the desk writes to its notes. These can be
                changed again when it has ended.{' '}
                <Button look="link" onClick={() => openNote({ kind: 'session', id: running.id })}>
                  Open the notes of session {running.number}
                </Button>
              </p>
              <WrittenText blocks={notes.blocks ?? textToBlocks(notes.text)} />
            </>
          ) : (
            <RichJournal
              text={notes.text}
              blocks={notes.blocks}
              label={`DM notes, ${name}`}
              save={(text, blocks, before) => saveLog(id, { text, blocks, before })}
            />
          )}
        </main>
        <aside>
          <h3 className="caps">Contents</h3>
          {headings.length > 0 ? (
            <NoteHeadings
              note={{ kind: session ? 'session' : 'between', id: id ?? '' }}
              headings={headings}
            />
          ) : (
            <p className="hint">No headings yet.</p>
          )}
          {(session || !running) && (
            <Button
              look="link"
              title="Looks for lines that read like headings (Chapter…, numbered, ALL CAPS, bold lines); you tick which to make headings"
              onClick={() => void findHeadings(id)}
            >
              Find headings…
            </Button>
          )}
          <p className="hint">{aboutSaving(session, running)}</p>
        </aside>
      </div>
    </div>
  );
}

function aboutSaving(session: LogNotes | undefined, running: LogNotes | undefined): string {
  if (session?.isRunning)
    return 'This session is running: Session Notes on the desk shows these notes.';
  if (session) return 'Saved as you type.';
  return running
    ? ''
    : 'Saved as you type. Session Notes on the desk shows these while no session runs.';
}

function PlayedOn({ session: { id: sessionId, number, playDate } }: { session: LogNotes }) {
  return (
    <p className="hint" title="The real-life date of this session (also on its prep sheet)">
      Session {number} · Played on{' '}
      <PlayDate value={playDate} onChange={(date) => act('session:setDate', { sessionId, date })} />
    </p>
  );
}

function Summary({ session: { id }, recap }: { session: LogNotes; recap: string }) {
  const save = (recap: string) => act('session:update', { id, patch: { recap } });
  return (
    <section className="log-recap">
      <InlineField
        id="log-summary"
        className="reads"
        label="Summary"
        multiline
        rows={2}
        maxLength={MOST_RECAP}
        placeholder="What happened this session: the same text as in Review and on the prep sheet."
        value={recap}
        onCommit={save}
      />
      <div className="btn-row">
        <SessionSummary sessionId={id} value={recap} onSave={save} />
        <span className="hint">Also in Review and on the prep sheet.</span>
      </div>
    </section>
  );
}

async function saveLog(
  sessionId: string | null,
  notes: { text: string; blocks: Block[]; before?: Block[] },
) {
  await callChannel('notes:set', { ...notes, sessionId });
  void useWindow.getState().refresh();
  return true;
}

/** What was typed last is on its way before: whoever presses a button has left the text. */
async function newestBlocks(id: string | null) {
  const notes = await query('notes:log', { id });
  return notes && (notes.blocks ?? textToBlocks(notes.text));
}

async function saveAsWord(id: string | null, name: string): Promise<void> {
  const blocks = await newestBlocks(id);
  const path = blocks && (await query('file:saveDocx', { name: name.slice(0, 120), blocks }));
  if (path) say(`Saved ${path}`);
}

async function findHeadings(id: string | null): Promise<void> {
  const blocks = await newestBlocks(id);
  if (!blocks) return;
  openDialog((onClose) => (
    <FindHeadingsDialog
      found={guessedHeadings(blocks)}
      onClose={onClose}
      onMake={async (chosen) => {
        if (JSON.stringify(await newestBlocks(id)) !== JSON.stringify(blocks)) {
          return say('These notes were changed meanwhile. Look again.', true);
        }
        const next = withHeadings(blocks, chosen);
        return saveLog(id, { text: blocksToText(next), blocks: next });
      }}
    />
  ));
}

/** A line that was typed with its signs is a heading as well. */
function showHeading(page: HTMLElement, heading: string | undefined): void {
  const lines = page.querySelectorAll('.journal-page > *, .written > *');
  [...lines]
    .find((line) => line.textContent?.replace(/^#+\s+/, '').trim() === heading)
    ?.scrollIntoView();
}
