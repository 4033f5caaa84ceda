import type { Point } from '@shared/places/polygon';
import type { TravelEstimate } from '@shared/places/travel/travel';

/** Where a map can be travelled on: the Map screen and its like, or the desk. */
export type Surface = 'sheet' | 'desk';

/** A move that waits for the game master's yes. */
export interface PendingMove {
  /** Another one with every move that is proposed. */
  id: number;
  /** Where it is planned. It shows there, and nowhere else. */
  on: Surface;
  /** Null: the party moves. */
  group: { id: string; name: string } | null;
  to: Point;
  estimate: TravelEstimate;
  /** The points drawn between the party and where it goes; null for a straight line. */
  path: Point[] | null;
}
