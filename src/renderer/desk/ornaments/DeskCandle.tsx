import { Candle } from '@renderer/calendar/Candle';
import { useLighting, useNight } from '@renderer/calendar/lighting';
import { useBoard } from '@renderer/store/useBoard';

/** The candle on the desk's bar: with the lighting on it is lit when it gets dark. */
export function DeskCandle() {
  const isNight = useNight(useBoard((s) => s.info?.clockMin ?? 0));
  const [followsDay] = useLighting();
  return (
    <span className="desk-candle">
      <Candle lit={isNight || !followsDay} />
    </span>
  );
}
