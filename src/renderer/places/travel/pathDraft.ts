import { say } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import { proposeMove, useTravels } from './travels';

/** A way that is being drawn. It begins at the party, which isn't one of its points. */
export interface PathDraft {
  /** The last one is where the party goes. */
  points: Point[];
  /** Once it is finished its points can be moved; until then clicks add more. */
  isDrawn: boolean;
  /** The points before each change, the newest last. */
  past: readonly Point[][];
  /** The point that follows the hand: however far it goes, that is one change. */
  held: number | null;
}

const change = (patch: (draft: PathDraft) => Partial<PathDraft>): void =>
  useTravels.setState(({ draft }) => ({ draft: draft && { ...draft, ...patch(draft) } }));

const changePoints = (to: (points: Point[]) => Point[], held: number | null = null): void =>
  change(({ points, past }) => ({ points: to(points), past: [...past, points], held }));

export const pathDraft = {
  /** Anew, or with the points that the pending move has. */
  begin(points: Point[] = []): void {
    useTravels.setState({
      draft: { points, isDrawn: points.length > 0, past: [], held: null },
    });
  },
  /** A double click is one point. */
  add(point: Point): void {
    const { draft } = useTravels.getState();
    const last = draft?.points.at(-1);
    if (draft?.isDrawn || (last?.[0] === point[0] && last[1] === point[1])) return;
    changePoints((points) => [...points, point]);
  },
  /** Puts a point between two others; it is held until `letGo`. */
  insert: (at: number, point: Point): void =>
    changePoints((points) => points.toSpliced(at, 0, point), at),
  move(at: number, point: Point): void {
    const { draft } = useTravels.getState();
    if (!draft || at >= draft.points.length) return;
    if (draft.held === at) change(({ points }) => ({ points: points.with(at, point) }));
    else changePoints((points) => points.with(at, point), at);
  },
  letGo: (): void => change(() => ({ held: null })),
  remove(at: number): void {
    if ((useTravels.getState().draft?.points.length ?? 0) > 1)
      changePoints((points) => points.toSpliced(at, 1));
  },
  /** Takes back the last change. */
  undo: (): void =>
    change(({ points, past }) => ({
      points: past.at(-1) ?? points,
      past: past.slice(0, -1),
      held: null,
    })),
  finish: (): void => change(({ points }) => ({ isDrawn: points.length > 0 })),
  /** Whoever does that by mistake can go on. */
  cancel(goOn: () => void): void {
    const { draft, move } = useTravels.getState();
    useTravels.setState({ draft: null });
    if (!draft || draft.past.length < 2) return;
    const takeUp = () => {
      if (useTravels.getState().move !== move) return;
      useTravels.setState({ draft });
      goOn();
    };
    say('Stopped drawing the path', false, { label: 'Go on', run: takeUp });
  },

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
