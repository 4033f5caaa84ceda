import { Candle } from '@renderer/calendar/Candle';
import { useLighting, useNight } from '@renderer/calendar/lighting';
import { useWindow } from '@renderer/store/useWindow';
import { activeMoons, moonAt } from '@shared/calendar/moons';
import type { CalendarView } from '@shared/calendar/requests';
import { ambientLight } from '@shared/calendar/sky';
import { useEffect, useRef, useState } from 'react';
import { FullMoonVisitor } from './FullMoonVisitor';

/** What happens after the candle was put out under a full moon. */
const RELIT_AFTER_MS = 2600;
const ALONE_AFTER_MS = 4600;

/** The candle on the desk's bar: lit when it gets dark, and put out or lit by a click. */
export function DeskCandle() {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const isFullMoonNight = useWindow((s) => hasFullMoon(s.calendar, clockMin));
  const isNight = useNight(clockMin);
  const [followsDay] = useLighting();
  const [override, setOverride] = useState<boolean | null>(null);
  const [isVisited, setVisited] = useState(false);
  const timers = useRef<number[]>([]);
  useEffect(() => () => timers.current.forEach(clearTimeout), []);

  const isLit = override ?? (isNight || !followsDay);
  const onClick = () => {
    if (isVisited) return;
    setOverride(!isLit);
    if (!isLit || !isFullMoonNight) return;
    setVisited(true);
    timers.current = [
      window.setTimeout(() => setOverride(true), RELIT_AFTER_MS),
      window.setTimeout(() => setVisited(false), ALONE_AFTER_MS),
    ];
  };
  const action = isLit ? 'Put the candle out' : 'Light the candle';
  return (
    <span className="desk-candle">
      <Candle lit={isLit} />
      <button type="button" title={action} aria-label={action} onClick={onClick} />
      {isVisited && <FullMoonVisitor />}
    </span>
  );
}

/** A world without a moon of its own has the usual one, and it is always full. */
function hasFullMoon(calendar: CalendarView | null, clockMin: number): boolean {
  const [moon] = calendar ? activeMoons(calendar.def) : [];
  const isFull = !calendar || !moon || moonAt(calendar.def, moon, clockMin).name === 'Full moon';
  return isFull && ambientLight(clockMin).darkness > 0.5;
}
