import { Button, Empty, WindowTitle } from '@renderer/kit';
import { useSessionLog } from '@renderer/sessions/log/logViewChoice';
import { sealText } from '@renderer/sessions/prep/sheets';
import { SessionMeter } from '@renderer/sessions/record/SessionMeter';
import { useFollowedPrep } from '@renderer/sessions/record/trackerPrep';
import { useAnswer, useAnswerOrFailure, useLastAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { PrepView } from '@shared/sessions/prep';
import type { SessionLogView } from '@shared/sessions/sessionLog';
import { SheetChoice } from './SheetChoice';
import { SheetSections } from './SheetSections';
import { playWhen } from './sessionLines';

/** One prep sheet to follow during play, section by section. */
export function SessionPanel() {
  const followed = useFollowedPrep();
  const { answer, failure } = useAnswerOrFailure(
    'prep:view',
    followed === null ? {} : { number: followed },
  );
  const last = useLastAnswer(answer);
  const hasFailed = failure !== undefined && answer === undefined;
  const prep = hasFailed ? null : last;
  const log = useSessionLog(null);
  if (prep === undefined || !log) return null;
  return (
    <div className="tracker">
      {/* In a narrow bar the sections need the room. */}
      <WindowTitle>
        Session <span className="when-roomy">Tracker</span>
      </WindowTitle>
      <Head prep={prep} followed={followed} log={log} />
      {prep && <SheetSections prep={prep} isRecording={log.running !== null} />}
      {hasFailed && (
        <p className="problem" role="alert">
          {failure}
        </p>
      )}
      {!prep && !hasFailed && <NoSheet />}
    </div>
  );
}

function NoSheet() {
  const open = () => void useWindow.getState().goTo('prep');
  return (
    <Empty
      emblem="emblem-quest"
      title="No Session Prep sheet here yet"
      actions={<Button onClick={open}>Open Session Prep</Button>}
    >
      What you prepare there can be ticked off here while you play.
    </Empty>
  );
}

interface HeadProps {
  prep: PrepView | null;
  followed: number | null;
  log: SessionLogView;
}

/** Which sheet it is, when it is played, and how far the evening has come. */
function Head({ prep, followed, log }: HeadProps) {
  const sheets = useAnswer('prep:sheets');
  const when = prep && playWhen(prep.playDate);
  const scenes = prep?.items.filter(({ kind }) => kind === 'scene') ?? [];
  const played = scenes.filter(({ done }) => done).length;
  const hasSheets = sheets !== undefined && sheets.sheets.length > 0;
  return (
    <>
      {(prep || hasSheets) && (
        <div className="tr-head">
          {prep && (
            <span
              className="seal"
              role="img"
              aria-label={`Session Prep ${prep.number}`}
              title={`Session Prep ${prep.number}`}
            >
              {sealText(prep.number)}
            </span>
          )}
          <div>
            {hasSheets && (
              <SheetChoice sheets={sheets} prep={prep} number={prep?.number ?? followed} />
            )}
            {when && (
              <span className="hint" title={prep.playDate!}>
                {when}
              </span>
            )}
          </div>
        </div>
      )}
      <SessionMeter log={log} scenes={scenes.length > 0 ? { played, all: scenes.length } : null} />
    </>
  );
}
