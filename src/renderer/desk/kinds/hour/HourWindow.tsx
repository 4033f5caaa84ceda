import { ClockDialog } from '@renderer/calendar/ClockDialog';
import { fitRows } from '@renderer/calendar/sky/fitRows';
import { SkyNote } from '@renderer/calendar/sky/SkyNote';
import { TownUnder } from '@renderer/calendar/sky/TownUnder';
import { useSkyOver } from '@renderer/calendar/sky/useSkyOver';
import { useClockNudge } from '@renderer/calendar/useClockNudge';
import { Button, openDialog, WindowTools } from '@renderer/kit';
import { useBoxSize } from '@renderer/kit/useBoxSize';
import { useWindow } from '@renderer/store/useWindow';
import { dayOfMinutes, timeText } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import { LIGHT_LABELS, skyAt } from '@shared/calendar/sky';

/** The heights of the clock's row, the light and weather, and the date. */
const ROWS = [28, 18, 20];

/** The hour of the campaign: a look out of the window, and the clock to turn. */
export function HourWindow() {
  const calendar = useWindow((s) => s.calendar);
  const { shown: minutes, nudge } = useClockNudge();
  const { box, h } = useBoxSize();
  const { show, tile } = fitRows(h, ROWS);
  const sky = useSkyOver(minutes);
  const date = calendar && formatDay(calendar.def, dayOfMinutes(minutes));
  const isWhite = sky && sky.snowCm >= 1 && sky.weather !== 'snow';
  const note = [
    LIGHT_LABELS[skyAt(minutes).light],
    sky?.weatherWord,
    isWhite && 'Snow on the ground',
  ].filter((part) => typeof part === 'string');
  const time = timeText(minutes);
  return (
    <div ref={box} className="sky-window">
      <WindowTools>
        <Button
          look="bar"
          title="Set the time of day"
          onClick={() => openDialog((onClose) => <ClockDialog open onClose={onClose} />)}
        >
          Set
        </Button>
      </WindowTools>
      <figure
        className="sky-tile"
        style={{ height: tile }}
        title={[date, time, ...note].filter(Boolean).join(' · ')}
      >
        {sky && <TownUnder sky={sky} />}
      </figure>
      {show > 0 && (
        <div className="time-row is-clock">
          <Step by={-60} label="Move the clock back one hour" title="−1 h" onStep={nudge}>
            «
          </Step>
          <Step by={-15} label="Move the clock back 15 minutes" title="−15 min" onStep={nudge}>
            ‹
          </Step>
          <b>{time}</b>
          <Step by={15} label="Move the clock on 15 minutes" title="+15 min" onStep={nudge}>
            ›
          </Step>
          <Step by={60} label="Move the clock on one hour" title="+1 h" onStep={nudge}>
            »
          </Step>
        </div>
      )}
      {show > 1 && <SkyNote parts={note} />}
      {show > 2 && (
        <p className="sky-date">
          <span>{date}</span>
        </p>
      )}
    </div>
  );
}

interface StepProps {
  by: number;
  label: string;
  title: string;
  onStep: (deltaMin: number) => void;
  children: string;
}

function Step({ by, label, title, onStep, children }: StepProps) {
  return (
    <button
      type="button"
      className={Math.abs(by) < 60 ? 'is-small' : undefined}
      aria-label={label}
      title={title}
      onClick={() => onStep(by)}
    >
      {children}
    </button>
  );
}
