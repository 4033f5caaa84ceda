import { dayOfMinutes } from '@shared/calendar/clock';
import type { CalendarDef } from '@shared/calendar/definition';
import type { TimelineView } from '@shared/timeline/view';
import { dayName, moonNote, shortMoment } from './days';
import { Grip } from './Grip';
import { clamp, type DayScale, HEAD_WIDTH, minuteToPx } from './laneLayout';
import { type DrawnPart, isCut } from './useDrawnPart';

interface DayRowProps {
  view: TimelineView;
  calendar: CalendarDef | undefined;
  scale: DayScale;
  days: number;
  headWidth: number;
  part: DrawnPart;
  onScrollDays: (days: number) => void;
  onZoom: (pxPerDay: number) => void;
  onHeadWidth: (width: number) => void;
}

/** The room for the name of a day, in pixels. */
const NAME_WIDTH = 110;

/** The scale over the lanes; it stays at the top. */
export function DayRow(props: DayRowProps) {
  const { view, calendar, scale, days, headWidth, part, onScrollDays, onZoom, onHeadWidth } = props;
  const { firstDay, pxPerDay } = scale;
  const today = dayOfMinutes(view.nowMin);
  const first = Math.max(0, Math.floor(part.left / pxPerDay));
  const end = Math.min(days, Math.ceil(part.right / pxPerDay));
  /** Where the days are narrow, only every so many-th bears its name. */
  const step = Math.ceil(NAME_WIDTH / pxPerDay);
  const places = Array.from({ length: Math.max(0, end - first) }, (_, at) => first + at);
  return (
    <div className="day-row">
      <div className="day-head">
        <button
          type="button"
          className="bar-btn icon"
          aria-label="Earlier"
          title="Earlier (a week back)"
          onClick={() => onScrollDays(-7)}
        >
          ‹
        </button>
        <button
          type="button"
          className="bar-btn icon"
          aria-label="Later"
          title="Later (a week on)"
          onClick={() => onScrollDays(7)}
        >
          ›
        </button>
        <Grip
          className="head-grip"
          title="Drag to change the width"
          axis="x"
          value={headWidth}
          onGrab={() => (distance) => onHeadWidth(clamp(headWidth + distance, HEAD_WIDTH))}
        />
      </div>
      <div className="day-cells">
        {places.map((at) => {
          const day = firstDay + at;
          const moon = moonNote(calendar, day, view.moonOffsetDays);
          const place = { left: at * pxPerDay, width: pxPerDay };
          const isNamed = at % step === 0;
          const looks = [
            'day',
            step > 1 && 'is-narrow',
            isNamed && 'is-named',
            day === today && 'is-today',
            isCut(place, part) && 'is-cut',
          ];
          return (
            <div
              key={day}
              className={looks.filter(Boolean).join(' ')}
              style={place}
              title={isNamed ? `Day ${day + 1}` : dayName(calendar, day)}
            >
              {isNamed && <b>{dayName(calendar, day)}</b>}
              {moon && (
                <span className={moon === 'New moon' ? 'moon is-new' : 'moon'} title={moon}>
                  {moon}
                </span>
              )}
              <Grip
                className="day-grip"
                title="Drag to change the width of the days"
                axis="x"
                onGrab={() => (distance) => onZoom(pxPerDay + distance / (at + 1))}
              />
            </div>
          );
        })}
        <b className="now-flag" style={{ left: minuteToPx(view.nowMin, scale) }}>
          NOW · {shortMoment(calendar, view.nowMin)}
        </b>
      </div>
    </div>
  );
}
