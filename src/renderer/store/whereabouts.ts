import type { WindowWhereabouts } from '@shared/shell/placeRequests';
import type { Place } from './backStack';
import { lastPanel } from './lastPanel';
import type { Mode, ScreenKey } from './screens';

/**
 * Where a window is in a campaign that was just opened. What only one screen needs to know, it keeps
 * itself, with `screenPlace`; here is what other screens lead to.
 */
export const START = {
  screen: 'desk' as ScreenKey,
  mode: 'prep' as Mode,
  backStack: [] as Place[],
  boardId: null as string | null,
  sheetId: null as string | null,
  /** The tab that was chosen on the card's sheet; null for its first one. */
  sheetTab: null as string | null,
  /** How far the card's sheet is scrolled as it opens. */
  sheetScroll: 0,
  encounterId: null as string | null,
  combatId: null as string | null,
  reviewSessionId: null as string | null,

  get panel() {
    return lastPanel();
  },
  selection: null as { kind: 'entity' | 'note' | 'string'; id: string } | null,
  search: '',
  /** A card whose small note lies over the screen. */
  linkCard: null as string | null,

  /** A card that the board brings to the middle and selects, then clears. */
  focusEntityId: null as string | null,
  /** A link that the board lights up, as long as the Links panel points at it. */
  linkFocus: null as string | null,
  storyFocus: null as { storylineId: string; actId?: string } | null,
  /** A storyline that the timeline brings into view, then clears. */
  timelineFocus: null as string | null,
  /** A place that the map brings into view, then clears. */
  mapFocusId: null as string | null,
  /** What a window of the desk shows once there is one; cleared then. */
  deskAsked: null as { kind: string; patch: Record<string, unknown> } | null,

  /** Where each screen is that keeps its own place. */
  places: {} as WindowWhereabouts,
};

/** Where the window is in the campaign, and what it points at there. */
export type Whereabouts = typeof START;

export function whereaboutsOf(state: Whereabouts): Whereabouts {
  const names = Object.keys(START) as (keyof Whereabouts)[];
  return Object.fromEntries(names.map((name) => [name, state[name]])) as unknown as Whereabouts;
}

/** What is another than before, for a window that goes there instead of this one. */
export function whatMoved(before: Whereabouts, now: Whereabouts): WindowWhereabouts {
  const { backStack: _, linkCard: __, ...there } = now;
  return { ...changedOf(before, there), places: changedOf(before.places, now.places) };
}

function changedOf(before: object, now: object): WindowWhereabouts {
  const old = before as Record<string, unknown>;
  return Object.fromEntries(Object.entries(now).filter(([name, value]) => value !== old[name]));
}

/** Goes where another window has moved to; what that says nothing of stays. */
export const movedTo = (
  moved: WindowWhereabouts,
  { places }: Whereabouts,
): Partial<Whereabouts> => ({
  ...moved,
  places: { ...places, ...(moved.places as WindowWhereabouts | undefined) },
});
