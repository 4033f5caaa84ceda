import type { Point } from '@shared/places/polygon';
import type { TravelEstimate } from '@shared/places/travel/travel';

/** A move that waits for the game master's yes. */
export interface PendingMove {
  /** Another one with every move that is proposed. */
  id: number;
  /** Null: the party moves. */
  group: { id: string; name: string } | null;
  to: Point;
  estimate: TravelEstimate;
  /** The points drawn between the party and where it goes; null for a straight line. */
  path: Point[] | null;
}
