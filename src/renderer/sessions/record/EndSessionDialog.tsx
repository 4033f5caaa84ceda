import { Dialog, Field, openDialog, SettingsForm, singly } from '@renderer/kit';
import { useBegunText } from '@renderer/kit/fields/useBegunText';
import { isBuilt } from '@renderer/store/screens';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, query, useWindow } from '@renderer/store/useWindow';
import { withoutMarks } from '@shared/sessions/logMarkup';
import { asRecap, datedText, logLineText } from '@shared/sessions/logTexts';
import type { LogView, SessionView } from '@shared/sessions/sessionLog';
import { useState } from 'react';
import { logNewLine, typedLine } from '../live/newLine';

/** Wherever the evening is ended: first its recap, then its review. */
export const endSessionLog = singly(async () => {
  const live = await query('live:view');
  if (!live?.session) return;
  const { session, log } = live;
  openDialog((onClose) => <EndSessionDialog session={session} lines={log} onClose={onClose} />);
});

interface EndSessionDialogProps {
  session: SessionView;
  /** Its lines, the latest first. */
  lines: readonly LogView[];
  onClose: () => void;
}

/** The evening is over: what happened, in the game master's words, and the log ends. */
function EndSessionDialog({ session, lines, onClose }: EndSessionDialogProps) {
  const { id, number } = session;
  const [typed] = useState(typedLine);
  const live = useAnswer('live:view');
  // Something may be logged in another window meanwhile.
  const logged = live?.session?.id === id ? live.log : lines;
  const told = session.recap || recapOf(logged, typed);
  // Whoever types at once begins a line.
  const { newest: recap, control } = useBegunText(told && `${told}\n`);
  const hasReview = isBuilt('review');
  const end = async () => {
    const { openReview } = useWindow.getState();
    if ((await act('session:update', { id, patch: { recap: recap.trimEnd() } })) === undefined)
      return;
    // It may have been ended in another window meanwhile.
    const isOpen = useWindow.getState().info?.recording?.id === id;
    if (isOpen && !(await logNewLine())) return;
    if (isOpen && (await act('session:end', { id })) === undefined) return;
    if (hasReview) await openReview(id);
    return true;
  };
  return (
    <Dialog title={`End session ${number}`} kind="end-session" open onClose={onClose}>
      <SettingsForm
        canSave
        needsButton
        saveLabel={hasReview ? 'End session and review' : 'End session'}
        cancelLabel="Keep playing"
        onSave={end}
        onClose={onClose}
      >
        <Field
          id="session-recap"
          label="Recap"
          hint={`Started from your log. Edit it freely.${
            hasReview ? ' The full review (conflicts and proposed changes) comes next.' : ''
          }`}
        >
          <textarea id="session-recap" className="area" rows={12} {...control} />
        </Field>
      </SettingsForm>
    </Dialog>
  );
}

/** `typed` is still in its field; it is logged as the session ends. */
const recapOf = (lines: readonly LogView[], typed: string): string => {
  const happened = lines.filter(({ kind }) => kind !== 'session').reverse();
  const logged = datedText(
    happened.map((line) => ({ ...line, text: withoutMarks(logLineText(line)) })),
  );
  return asRecap([logged, withoutMarks(typed)].filter(Boolean).join('\n'));
};
