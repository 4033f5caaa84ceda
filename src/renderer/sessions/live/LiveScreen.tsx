import { Candle } from '@renderer/calendar/Candle';
import { useLighting, useNight } from '@renderer/calendar/lighting';
import { Button, ScreenFrame, ScreenHeader, useOnce } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { LiveView } from '@shared/sessions/live';
import { endSessionLog } from '../record/EndSessionDialog';
import { startSession } from '../record/startSession';
import { Hour } from './Hour';
import { NEW_LINE_ID } from './newLine';
import { Party } from './Party';
import { QuickLog } from './QuickLog';
import { Story } from './Story';

/** The game master's table while playing: the time and the record, the story, the party. */
export function LiveScreen() {
  const live = useAnswer('live:view');
  return (
    <ScreenFrame>
      {live ? (
        <>
          <LiveHeader live={live} />
          <main className="live" aria-label="The live table">
            <div className="live-col">
              <Hour />
              <QuickLog live={live} />
            </div>
            <Story live={live} />
            <Party live={live} />
          </main>
        </>
      ) : (
        <>
          <ScreenHeader title="Live table" />
          <p className="live-loading">Lighting the candles…</p>
        </>
      )}
    </ScreenFrame>
  );
}

function LiveHeader({ live }: { live: LiveView }) {
  const { session, nextNumber } = live;
  const [start, isStarting] = useOnce(() =>
    typeIntoNew(
      async () => ((await startSession()) === undefined ? undefined : NEW_LINE_ID),
      'behind', // a line may be half written since another evening
    ),
  );
  return (
    <ScreenHeader
      beside={
        <>
          <b className={session ? 'live-seal' : 'live-seal is-off'}>{session ? 'Live' : 'Off'}</b>
          {session ? 'Now playing' : 'No session running'}
        </>
      }
      title={session ? `Session ${session.number}` : 'Live table'}
      candle={<TableCandle />}
    >
      <Button
        look="bar"
        title="What the party knows, and nothing else: to show to your players"
        onClick={() => void useWindow.getState().goTo('players')}
      >
        Players’ view
      </Button>
      {session ? (
        <Button
          look="bar"
          // It comes up where the start was: a double click there ends nothing.
          onClick={({ detail }) => detail > 1 || void endSessionLog()}
        >
          End session
        </Button>
      ) : (
        <Button look="bar" disabled={isStarting} onClick={() => void start()}>
          Start session {nextNumber}
        </Button>
      )}
    </ScreenHeader>
  );
}

/** Burns while it is dark, as the one on the desk. */
function TableCandle() {
  const isNight = useNight(useWindow((s) => s.info?.clockMin ?? 0));
  const [followsDay] = useLighting();
  return (
    <span className="desk-candle">
      <Candle lit={isNight || !followsDay} />
    </span>
  );
}
