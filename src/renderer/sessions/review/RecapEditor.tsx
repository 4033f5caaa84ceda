import {
  askConfirm,
  Button,
  CheckBox,
  IconButton,
  InlineField,
  speak,
  useOnce,
} from '@renderer/kit';
import { RecapAi } from '@renderer/notes/logs/RecapAi';
import { recapNow } from '@renderer/notes/logs/recapNow';
import { SessionSummary } from '@renderer/notes/logs/SessionSummary';
import { copy } from '@renderer/store/clipboard';
import { act, query, say } from '@renderer/store/useWindow';
import { MOST_RECAP } from '@shared/sessions/logTexts';
import type { SessionView } from '@shared/sessions/sessionLog';
import { Copy, NotebookPen } from 'lucide-react';
import { useState } from 'react';

/** How the evening is told: the game master's own recap, and one that the players may read. */
export function RecapEditor({ session }: { session: SessionView }) {
  const { id, recap, playerRecap } = session;
  const [isSafe, setSafe] = useState(false);
  const text = isSafe ? playerRecap : recap;
  const save = (text: string) =>
    act('session:update', { id, patch: isSafe ? { playerRecap: text } : { recap: text } });

  const [draft, isDrafting] = useOnce(async () => {
    const written = await recapNow(id, true);
    if (written === undefined || (written.trim() && !(await askToReplace()))) return;
    const draft = await query('review:draftPlayerRecap', { sessionId: id });
    if (draft === '') return say('Nothing is logged in this session yet.');
    if (draft !== undefined && (await save(draft)) !== undefined) speak('The draft is in the text');
  });
  const copyText = async () => {
    const text = await recapNow(id, isSafe);
    if (text === undefined) return;
    await copy({ text }).then(
      () => say('Copied the recap'),
      () => say('Could not copy: select the text and copy it instead', true),
    );
  };
  const [toNotes, isAdding] = useOnce(async () => {
    const text = await recapNow(id, isSafe);
    if (text === undefined) return;
    const added = await act('review:recapToNotes', { sessionId: id, text });
    if (added !== undefined) say('Added to your DM notes on the desk');
  });

  return (
    <>
      <header className="side-head">
        <h2>Session recap</h2>
      </header>
      <div className="side-body">
        <CheckBox checked={isSafe} onChange={setSafe}>
          Player-safe version (only what the party knows)
        </CheckBox>
        <InlineField
          key={String(isSafe)}
          id="review-recap"
          className="recap-text"
          label={isSafe ? 'Player-safe recap' : 'Recap'}
          multiline
          rows={14}
          maxLength={MOST_RECAP}
          placeholder={
            isSafe ? 'Draft one from the log below, then edit it.' : 'What happened this session.'
          }
          value={text}
          onCommit={save}
        />
        <div className="btn-row">
          {isSafe ? (
            <>
              <Button disabled={isDrafting} onClick={() => void draft()}>
                Draft from the log
              </Button>
              <RecapAi key="safe" sessionId={id} isSafe value={playerRecap} onSave={save} />
            </>
          ) : (
            <SessionSummary sessionId={id} value={recap} onSave={save} />
          )}
          <span className="recap-tools">
            <IconButton icon={Copy} label="Copy" disabled={!text} onClick={() => void copyText()} />
            <IconButton
              icon={NotebookPen}
              label="Save to DM notes"
              disabled={!text || isAdding}
              onClick={() => void toNotes()}
            />
          </span>
        </div>
        <p className="hint">
          {isSafe
            ? 'The draft names only people whose name the party knows; everyone else is “a stranger”. Check it before you share it.'
            : 'Started from your log when you ended the session.'}
        </p>
      </div>
    </>
  );
}

const askToReplace = (): Promise<boolean> =>
  askConfirm(
    'Replace the player-safe recap?',
    'The draft takes the place of what is written there now.',
    'Replace',
    true,
  );
