import { Button } from '@renderer/kit';
import { takeAway } from '@renderer/store/takeAway';
import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { HistoryView } from '@shared/store/history';
import { timeAgo } from './timeAgo';

/** The latest undo steps, each with the way back to before it. */
export function ChangeLog({ steps }: { steps: HistoryView['log'] }) {
  return (
    <>
      <h3 className="section">Change log</h3>
      {steps.length === 0 && (
        <p className="hint">Every change you make is listed here, newest first.</p>
      )}
      <ol className="change-log" aria-label="Change log">
        {steps.map(({ id, label, at, undone, tookBack }) => (
          <li key={id} className={undone ? 'is-undone' : undefined}>
            <div>
              {label}
              <span className="hint">
                {undone && 'undone · '}
                {timeAgo(at)}
              </span>
            </div>
            {!undone && tookBack && (
              <Button
                title="Makes everything what it was then; takes back what was changed since"
                onClick={() => void takeAway('history:bringBack', { stepId: id })}
              >
                Bring it all back
              </Button>
            )}
            {!undone && !tookBack && (
              <Button
                title="Undo this change and every change after it"
                onClick={() => void undoTo(id, steps[0]!.id)}
              >
                Undo to here
              </Button>
            )}
          </li>
        ))}
      </ol>
    </>
  );
}

async function undoTo(commandId: string, newestId: string): Promise<void> {
  const count = await act('history:undoTo', { commandId, newestId });
  if (count) say(`Undid ${counted(count, 'change')}`);
}
