import { ClockDialog } from '@renderer/calendar/ClockDialog';
import { moonTint } from '@renderer/calendar/moons/MoonPicture';
import { fitRows } from '@renderer/calendar/sky/fitRows';
import { TownScene } from '@renderer/calendar/sky/TownScene';
import { useBoxSize } from '@renderer/calendar/sky/useBoxSize';
import { useSnowDepth } from '@renderer/calendar/sky/useSnowDepth';
import { skyState } from '@renderer/calendar/skyState';
import { useClockNudge } from '@renderer/calendar/useClockNudge';
import { Button, WindowTools } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import { dayOfMinutes, timeText } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import type { CalMoon, MoonLook } from '@shared/calendar/definition';
import { LIGHT_LABELS, skyAt } from '@shared/calendar/sky';
import { useState } from 'react';

/** The heights of the clock's row, the light and weather, and the date. */
const ROWS = [28, 18, 20];

/** The hour of the campaign: a look out of the window, and the clock to turn. */
export function HourWindow() {
  const calendar = useBoard((s) => s.calendar);
  const { shown: minutes, nudge } = useClockNudge();
  const { box, w, h } = useBoxSize();
  const { show, tile } = fitRows(h, ROWS);
  const [isSetting, setSetting] = useState(false);
  const sky = calendar && skyState(calendar, minutes);
  const date = calendar && formatDay(calendar.def, dayOfMinutes(minutes));
  const setting = useAnswer('desk:partyPlace')?.land?.setting ?? 'countryside';
  const snowCm = useSnowDepth(minutes, setting);
  const snow = snowCm >= 1 && sky?.weather !== 'snow' && 'Snow on the ground';
  const note = [LIGHT_LABELS[skyAt(minutes).light], sky?.weatherWord, snow]
    .filter(Boolean)
    .join(' · ');
  const time = timeText(minutes);
  const moon = sky?.moons[0];
  return (
    <div ref={box} className="sky-window">
      <WindowTools>
        <Button look="bar" title="Set the time of day" onClick={() => setSetting(true)}>
          Set
        </Button>
      </WindowTools>
      <ClockDialog open={isSetting} onClose={() => setSetting(false)} />
      <figure
        className="sky-tile"
        style={{ height: tile }}
        title={[date, time, note].filter(Boolean).join(' · ')}
      >
        {w > 0 && sky && (
          <TownScene
            minutes={minutes}
            weather={sky.weather}
            aspect={w / tile}
            snowCm={snowCm}
            moonPhase={moon?.state.phase ?? 0.5}
            moonLook={moon && (moon.look ?? ownLook(moon.moon))}
          />
        )}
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
      {show > 1 && (
        <p className="sky-note">
          <span>{note}</span>
        </p>
      )}
      {show > 2 && (
        <p className="sky-date">
          <span>{date}</span>
        </p>
      )}
    </div>
  );
}

/** A clearly coloured moon shines in its own colour. */
function ownLook({ colour }: CalMoon): MoonLook | undefined {
  const tint = moonTint(colour);
  if (!tint) return undefined;
  return { look: 'own', colour: tint, strength: 70, shape: 'round', from: 0, to: null };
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
