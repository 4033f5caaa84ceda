import { ScreenHeader, WindowTools } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { useWindow } from '@renderer/store/useWindow';
import type { TimelineView } from '@shared/timeline/view';
import { type CSSProperties, useMemo } from 'react';
import { ActSide } from './ActSide';
import { DayRow } from './DayRow';
import { LaneRow } from './LaneRow';
import { Legend } from './Legend';
import {
  daysShown,
  fittingZoom,
  HEAD_WIDTH,
  layOutLanes,
  layOutTriggers,
  minuteToPx,
  ZOOM,
} from './laneLayout';
import { NoStorylines } from './NoStorylines';
import { TimelineTools } from './TimelineTools';
import { TriggerBars } from './TriggerBars';
import { useInView, useLaneScroll } from './useLaneScroll';
import { useLaneSettings } from './useLaneSettings';
import { ActDialog, useTimelineDialogs } from './useTimelineDialogs';

interface TimelineLanesProps {
  view: TimelineView;
  /** A storyline to open alone. */
  focusId: string | null;
  /** Inside a window of the desk, whose bar takes the tools. */
  embedded: boolean;
  /** The room for all of it, in pixels. */
  width: number;
}

/** Narrower than this, the tools have a bar of their own. */
const ROOMY = 1_000;
/** Narrower than this, the selected act opens in a dialog. */
const LEAST_FOR_PANEL = 760;
/** No bar is wider, in pixels. */
const SCROLL_BAR = 16;

/** The storylines as lanes on a scale of days. */
export function TimelineLanes({ view, focusId, embedded, width }: TimelineLanesProps) {
  const calendar = useWindow((s) => s.calendar?.def);
  const { selection, selected, select, addAct, editStoryline, dialogs } = useTimelineDialogs(view);

  const changes = useLaneSettings(view, focusId);
  const { firstDay, days } = daysShown(view);
  const pxPerDay = fittingZoom(changes.settings.pxPerDay, days);
  const scale = useMemo(() => ({ firstDay, pxPerDay }), [firstDay, pxPerDay]);
  const headWidth =
    changes.settings.headWidth ?? (width < ROOMY ? HEAD_WIDTH.narrow : HEAD_WIDTH.initial);
  /** They fill the room, also when they are narrow. */
  const daysDrawn = Math.max(days, Math.floor((width - headWidth - SCROLL_BAR) / pxPerDay));
  const { folded, heights } = changes.settings;
  const { lanes, bars } = useMemo(() => {
    const lanes = layOutLanes(view, scale, { folded, heights });
    return { lanes, bars: layOutTriggers(view, lanes, scale) };
  }, [view, scale, folded, heights]);
  const scroll = useLaneScroll(view.nowMin, scale, headWidth, width);
  useInView(selection, lanes, scroll.reveal);
  // It can be added to a storyline that is folded.
  useOnNew(selection, () => selected && changes.unfold(selected.storylineId));
  const zoom = (wanted: number) => changes.change({ pxPerDay: fittingZoom(wanted, days) });

  const isRoomy = width >= ROOMY;
  const hasPanel = !embedded && width >= LEAST_FOR_PANEL;
  const hasStorylines = lanes.length > 0;
  const tools = (
    <TimelineTools
      pxPerDay={pxPerDay}
      maxPxPerDay={fittingZoom(ZOOM.max, days)}
      hasStorylines={hasStorylines}
      onOpenAll={changes.unfoldAll}
      onFoldAll={changes.foldAll}
      onZoom={(wanted) => {
        scroll.keepMiddle();
        zoom(wanted);
      }}
      onJumpToNow={scroll.jumpToNow}
      onAdd={() => addAct(lanes[0]!.storyline.storylineId)}
    />
  );

  const Main = embedded ? 'div' : 'main';
  return (
    <>
      {!embedded && <ScreenHeader title="Timeline">{isRoomy && tools}</ScreenHeader>}
      {embedded && <WindowTools>{tools}</WindowTools>}
      {!embedded && !isRoomy && <div className="tl-bar">{tools}</div>}
      <div className="workspace">
        <Main className="lanes">
          {!embedded && hasStorylines && <Legend />}
          {hasStorylines ? (
            <section
              ref={scroll.setScroller}
              className="lanes-scroll"
              aria-label="Storyline lanes"
              style={{ '--lane-head': `${headWidth}px` } as CSSProperties}
            >
              <div className="lanes-all" style={{ width: headWidth + daysDrawn * pxPerDay }}>
                <DayRow
                  view={view}
                  calendar={calendar}
                  scale={scale}
                  days={daysDrawn}
                  headWidth={headWidth}
                  part={scroll.part}
                  onScrollDays={scroll.scrollDays}
                  onZoom={zoom}
                  onHeadWidth={(headWidth) => changes.change({ headWidth })}
                />
                <div className="lanes-rows">
                  {lanes.map((lane) => {
                    const { storylineId } = lane.storyline;
                    return (
                      <LaneRow
                        key={storylineId}
                        lane={lane}
                        part={scroll.part}
                        calendar={calendar}
                        scale={scale}
                        selectedId={selected?.id ?? null}
                        onSelect={select}
                        onFold={() => changes.fold(storylineId)}
                        onUnfold={() => changes.unfold(storylineId)}
                        onHeight={(height) => changes.setHeight(storylineId, height)}
                        onEdit={() => editStoryline(storylineId)}
                        onAdd={(day) => addAct(storylineId, day)}
                      />
                    );
                  })}
                  <div className="lanes-over">
                    <TriggerBars view={view} bars={bars} part={scroll.part} />
                    <i className="now-line" style={{ left: minuteToPx(view.nowMin, scale) }} />
                  </div>
                </div>
              </div>
            </section>
          ) : (
            <section className="lanes-scroll" aria-label="Storyline lanes">
              <NoStorylines onAdded={addAct} />
            </section>
          )}
        </Main>
        {hasPanel && selected && (
          <ActSide
            view={view}
            selection={selection}
            selected={selected}
            onClose={() => select(null)}
          />
        )}
      </div>
      {!hasPanel && <ActDialog view={view} act={selected} onClose={() => select(null)} />}
      {dialogs}
    </>
  );
}
