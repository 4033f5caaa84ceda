import { campaignStore } from '@renderer/store/stores';
import { checkTimes } from '@shared/places/travel/way';
import { useEffect } from 'react';

/** What was rolled for four hours of the way. */
export interface RoadCheck {
  text: string;
  /** Nothing happened. */
  isQuiet: boolean;
  isLogged: boolean;
}

interface RoadChecks {
  /** The planned move that they are for. */
  moveId: number;
  /** How long the party's trip takes that is being planned; 0 while none is. */
  minutes: number;
  /** As many as `checkTimes` tells; null where none was rolled yet. */
  checks: (RoadCheck | null)[];
  /** The one that is pointed at, in the travel window or on the map. */
  pointedAt: number | null;
}

const NOTHING: RoadChecks = { moveId: 0, minutes: 0, checks: [], pointedAt: null };

/** The travel window and the marks on the way show the same checks. */
export const useRoadChecks = campaignStore<RoadChecks>(() => NOTHING);

/**
 * The checks of a planned move that takes so long. Another number of them begins anew; who only looks at
 * another screen finds them again.
 */
export function usePlannedChecks(moveId: number, minutes: number): void {
  useEffect(() => {
    const count = checkTimes(minutes).length;
    useRoadChecks.setState(({ checks, ...before }) => {
      const isSame = before.moveId === moveId && checks.length === count;
      return {
        moveId,
        minutes,
        checks: isSame ? checks : Array.from({ length: count }, () => null),
      };
    });
  }, [moveId, minutes]);
  useEffect(() => () => useRoadChecks.setState({ minutes: 0, pointedAt: null }), []);
}

export const setCheck = (index: number, check: RoadCheck): void =>
  useRoadChecks.setState(({ checks }) => ({
    checks: checks.map((before, at) => (at === index ? check : before)),
  }));

/** Two days of checks lie ahead at a time: the next ones show as these are rolled. */
const AHEAD = 12;

/** How many of the checks are shown, in the window and on the way. */
export const checksShown = (checks: RoadChecks['checks']): number =>
  Math.min(checks.length, checks.findLastIndex((check) => check !== null) + 1 + AHEAD);
