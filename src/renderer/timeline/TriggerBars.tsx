import type { TimelineView } from '@shared/timeline/view';
import { effectText } from './actWords';
import type { TriggerBar } from './laneLayout';
import type { DrawnPart } from './useDrawnPart';

interface TriggerBarsProps {
  view: TimelineView;
  bars: TriggerBar[];
  part: DrawnPart;
}

export function TriggerBars({ view, bars, part }: TriggerBarsProps) {
  const isInView = ({ left, top, height }: TriggerBar) =>
    left > part.left && left < part.right && top < part.bottom && top + height > part.top;
  return bars.filter(isInView).map(({ trigger, left, top, height, isShort }) => {
    const { id, label, effect, firedAtMin } = trigger;
    const words = `${label}: ${effectText(view, effect)}`;
    return (
      <i
        key={id}
        className={firedAtMin === null ? 'trigger' : 'trigger is-fired'}
        style={{ left, top, height }}
        role="img"
        aria-label={words}
        title={words}
      >
        <b>{label}</b>
        {!isShort && <b className="end">{label}</b>}
      </i>
    );
  });
}
