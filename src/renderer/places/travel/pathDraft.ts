import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import { proposeMove, useTravels } from './travels';

/** A way that is being drawn. It begins at the party, which isn't one of its points. */
export interface PathDraft {
  /** The last one is where the party goes. */
  points: Point[];
  /** Once it is finished its points can be moved; until then clicks add more. */
  isDrawn: boolean;
}

const change = (patch: (draft: PathDraft) => Partial<PathDraft>): void =>
  useTravels.setState(({ draft }) => ({ draft: draft && { ...draft, ...patch(draft) } }));

export const pathDraft = {
  /** Anew, or with the points that the pending move has. */
  begin(points: Point[] = []): void {
    useTravels.setState({ draft: { points, isDrawn: points.length > 0 } });
  },
  add: (point: Point): void =>
    change(({ points, isDrawn }) => (isDrawn ? {} : { points: [...points, point] })),
  /** Puts a point between two others, or moves one. */
  insert: (at: number, point: Point): void =>
    change(({ points }) => ({ points: points.toSpliced(at, 0, point) })),
  move: (at: number, point: Point): void =>
    change(({ points }) => ({ points: points.with(at, point) })),
  remove: (at: number): void =>
    change(({ points }) => (points.length > 1 ? { points: points.toSpliced(at, 1) } : {})),
  undo: (): void => change(({ points }) => ({ points: points.slice(0, -1) })),
  finish: (): void => change(({ points }) => ({ isDrawn: points.length > 0 })),
  cancel: (): void => useTravels.setState({ draft: null }),

  /** The party will go this way. Answers whether there is one. */
  async use(view: MapScreenView): Promise<boolean> {
    const points = useTravels.getState().draft?.points ?? [];
    const to = points.at(-1);
    if (!to) return false;
    await proposeMove(view, to, null, points.slice(0, -1));
    useTravels.setState({ draft: null });
    return true;
  },
};
