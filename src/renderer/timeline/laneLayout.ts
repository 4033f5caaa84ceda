import { groupBy } from '@shared/basics/groupBy';
import { type StorylineBanner, storylineBanners } from '@shared/board/storylineBanners';
import { dayOfMinutes, MINUTES_PER_DAY } from '@shared/calendar/clock';
import type { ActView, TimelineStoryline, TimelineView, TriggerView } from '@shared/timeline/view';

/** Where each day stands. */
export interface DayScale {
  /** The campaign day at the left end, counted from 0: Day 1, or one before it. */
  firstDay: number;
  pxPerDay: number;
}

/** How the lanes are drawn. Lengths are in pixels. */
export interface LaneSettings {
  pxPerDay: number;
  /** Null while the game master hasn't chosen one. */
  headWidth: number | null;
  /** Ids of the storylines that are only a thin row. */
  folded: ReadonlySet<string>;
  /** The heights that the game master gave to lanes. */
  heights: Readonly<Record<string, number>>;
}

export const ZOOM = { initial: 140, min: 40, max: 800 };
export const HEAD_WIDTH = { initial: 220, narrow: 164, min: 120, max: 600 };
export const LANE_HEIGHT = { initial: 120, min: 90, max: 600 };

const FOLDED_HEIGHT = 32;
const MARGIN = 12;
const ROW_HEIGHT = 62;
const LEAST_WIDTH = 96;
/** Between an act and the next one. */
const GAP = 4;
/** Browsers draw nothing wider. */
const WIDEST_TRACK = 32_000_000;

export interface Lane {
  storyline: TimelineStoryline;
  banner: StorylineBanner | null;
  isFolded: boolean;
  top: number;
  height: number;
  blocks: ActBlock[];
}

/** An act's place in its lane. */
export interface ActBlock {
  act: ActView;
  left: number;
  width: number;
  top: number;
  height: number;
}

export const clamp = (value: number, { min, max }: { min: number; max: number }): number =>
  Math.max(min, Math.min(value, max));

/** From Day 1, or the first act before it, up to a day after the last thing that is planned or happens. */
export function daysShown({ nowMin, acts }: TimelineView): { firstDay: number; days: number } {
  let firstMin = 0;
  let lastMin = nowMin;
  for (const { startMin, plannedStartMin, endMin, plannedEndMin } of acts) {
    firstMin = Math.min(firstMin, startMin, plannedStartMin);
    lastMin = Math.max(lastMin, endMin, plannedEndMin);
  }
  const firstDay = dayOfMinutes(firstMin);
  return { firstDay, days: Math.max(7, Math.ceil(lastMin / MINUTES_PER_DAY) + 2) - firstDay };
}

/** Fewer pixels where acts lie so far apart that their days could no longer be drawn. */
export function fittingZoom(pxPerDay: number, days: number): number {
  return Math.min(clamp(Math.round(pxPerDay), ZOOM), Math.floor(WIDEST_TRACK / days));
}

/** How far from the left end a campaign minute stands. */
export const minuteToPx = (minute: number, { firstDay, pxPerDay }: DayScale): number =>
  (minute / MINUTES_PER_DAY - firstDay) * pxPerDay;

export function layOutLanes(
  { storylines, acts }: TimelineView,
  scale: DayScale,
  settings: Pick<LaneSettings, 'folded' | 'heights'>,
): Lane[] {
  const actsOf = groupBy(acts, ({ storylineId }) => storylineId);
  const banners = storylineBanners(
    storylines.map(({ storylineId: id, banner }) => ({ id, banner })),
  );
  let top = 0;
  return storylines.map((storyline, at) => {
    const { storylineId } = storyline;
    const isFolded = settings.folded.has(storylineId);
    const spans = isFolded ? [] : spansOf(actsOf.get(storylineId) ?? [], scale);
    const rows = Math.max(1, ...spans.map(({ row }) => row + 1));
    const wanted = settings.heights[storylineId] ?? LANE_HEIGHT.initial;
    const height = isFolded ? FOLDED_HEIGHT : Math.max(wanted, 2 * MARGIN + rows * ROW_HEIGHT);

    const rowHeight = (height - 2 * MARGIN) / rows;
    const blocks = spans.map(({ row, ...span }) => ({
      ...span,
      top: MARGIN + row * rowHeight,
      height: rows === 1 ? rowHeight : rowHeight - GAP,
    }));
    const lane = { storyline, banner: banners[at]!, isFolded, top, height, blocks };
    top += height;
    return lane;
  });
}

/** Acts that would cover each other stand in rows. */
function spansOf(acts: ActView[], scale: DayScale) {
  const rowEnds: number[] = [];
  return acts.map((act) => {
    const left = minuteToPx(act.startMin, scale);
    const width = Math.max(LEAST_WIDTH, minuteToPx(act.endMin, scale) - left - GAP);
    const free = rowEnds.findIndex((end) => end <= left);
    const row = free < 0 ? rowEnds.length : free;
    rowEnds[row] = left + width;
    return { act, left, width, row };
  });
}

/** The line from the lane of the act that fires a trigger to the lane that it changes. */
export interface TriggerBar {
  trigger: TriggerView;
  left: number;
  top: number;
  height: number;
  /** It stays in its lane. */
  isShort: boolean;
}

const BADGE = 22;
const LEAST_BAR = 24;

/** Triggers whose storylines both have a lane. Badges that would lie on each other stand in a column. */
export function layOutTriggers(view: TimelineView, lanes: Lane[], scale: DayScale): TriggerBar[] {
  const laneOf = new Map(lanes.map((lane) => [lane.storyline.storylineId, lane]));
  const actOf = new Map(view.acts.map((act) => [act.id, act]));
  const taken = new Map<string, number>();
  const badgeAt = ({ top, height }: Lane, left: number) => {
    const spot = `${top} ${Math.round(left / BADGE)}`;
    const others = taken.get(spot) ?? 0;
    taken.set(spot, others + 1);
    return top + height / 2 + others * BADGE;
  };
  return view.triggers.flatMap((trigger) => {
    const act = actOf.get(trigger.sourceActId);
    const from = act && laneOf.get(act.storylineId);
    const to = laneOf.get(trigger.targetStorylineId);
    if (!from || !to) return [];
    const left = minuteToPx(act.endMin, scale) - 2;
    const start = badgeAt(from, left);
    const end = from === to ? start : badgeAt(to, left);
    const height = Math.max(LEAST_BAR, Math.abs(end - start));
    return { trigger, left, top: Math.min(start, end), height, isShort: from === to };
  });
}
