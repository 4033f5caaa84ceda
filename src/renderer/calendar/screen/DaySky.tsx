import { isStill } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { MINUTES_PER_DAY, minuteOfDay } from '@shared/calendar/clock';
import { useDeferredValue, useState } from 'react';
import { TownUnder } from '../sky/TownUnder';
import { type SkyOver, useSkyOver } from '../sky/useSkyOver';

/** The town under that day's sky, at the clock's time. Another day fades in over the last one. */
export function DaySky({ day }: { day: number }) {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  // Whoever walks through the days doesn't wait for their pictures.
  const minutes = useDeferredValue(day * MINUTES_PER_DAY + minuteOfDay(clockMin));
  const sky = useSkyOver(minutes);
  const [shown, setShown] = useState(sky);
  const [before, setBefore] = useState<SkyOver | null>(null);
  if (shown !== sky) {
    setShown(sky);
    if (shown?.day !== sky?.day && !isStill()) setBefore(shown);
  }
  return (
    <figure className="cal-sky">
      {[before, sky].map(
        (one) =>
          one && (
            <div
              key={one.day}
              className={before && one === sky ? 'is-new' : undefined}
              onAnimationEnd={() => setBefore(null)}
            >
              <TownUnder sky={one} />
            </div>
          ),
      )}
    </figure>
  );
}
