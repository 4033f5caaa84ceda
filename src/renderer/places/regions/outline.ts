import { campaignStore } from '@renderer/store/stores';
import { say } from '@renderer/store/useWindow';
import { insertPoint, type Point, type Polygon } from '@shared/places/polygon';

/** A region that is reshaped, or (null) a new one. */
interface OutlineOf {
  mapId: string;
  regionId: string | null;
}

interface Outline {
  /** Null while nothing is drawn in this window. */
  of: OutlineOf | null;
  corners: Polygon;
  /** The corners before each change, the newest last. */
  past: readonly Polygon[];
  /** Places in `corners`. */
  picked: readonly number[];
  /** The next click puts a corner there. */
  isAdding: boolean;
  held: { at: number; corner: Point; press: Point; isMoved: boolean } | null;
}

const NOTHING: Outline = {
  of: null,
  corners: [],
  past: [],
  picked: [],
  isAdding: false,
  held: null,
};

/** The region that is being drawn or reshaped in this window. */
export const useOutline = campaignStore<Outline>(() => NOTHING);

/** An area needs so many. */
export const FEWEST_CORNERS = 3;

const change = (to: (now: Outline) => Partial<Outline>): void =>
  useOutline.setState((now) => ({ past: [...now.past, now.corners], ...to(now) }));

export const outline = {
  /** What was left unfinished there goes on. */
  begin: (of: OutlineOf, corners: Polygon = []): void =>
    useOutline.setState((now) =>
      now.past.length > 0 && now.of?.mapId === of.mapId && now.of.regionId === of.regionId
        ? {}
        : { ...NOTHING, of, corners },
    ),
  end: (): void => useOutline.setState(NOTHING),
  /** Draws on from the last corner. A double click is one corner. */
  add: (point: Point): void => {
    const last = useOutline.getState().corners.at(-1);
    if (last?.[0] === point[0] && last[1] === point[1]) return;
    change(({ corners }) => ({ corners: [...corners, point] }));
  },
  undo: (): void =>
    useOutline.setState(({ past, corners }) => ({
      corners: past.at(-1) ?? corners,
      past: past.slice(0, -1),
      picked: [],
      held: null,
    })),

  setAdding: (isAdding: boolean): void => useOutline.setState({ isAdding }),
  /** Puts a corner into the nearest edge. */
  insert: (point: Point): void =>
    change(({ corners }) => {
      const joined = insertPoint(corners, point);
      return { corners: joined, picked: [joined.indexOf(point)], isAdding: false };
    }),
  /** Half-way to the next corner. */
  insertAfter: (at: number): void =>
    change(({ corners }) => {
      const [x, y] = corners[at]!;
      const [nextX, nextY] = corners[(at + 1) % corners.length]!;
      const between: Point = [(x + nextX) / 2, (y + nextY) / 2];
      return { corners: corners.toSpliced(at + 1, 0, between), picked: [at + 1], isAdding: false };
    }),
  remove: (gone: readonly number[] = useOutline.getState().picked): void => {
    if (useOutline.getState().corners.length - gone.length < FEWEST_CORNERS) {
      say(`A region needs at least ${FEWEST_CORNERS} corners.`, true);
      return;
    }
    change(({ corners }) => ({
      corners: corners.filter((_, at) => !gone.includes(at)),
      picked: [],
    }));
  },

  pick: (at: number): void => useOutline.setState({ picked: [at] }),
  pickAlso: (at: number): void =>
    useOutline.setState(({ picked }) => ({
      picked: picked.includes(at) ? picked.filter((other) => other !== at) : [...picked, at],
    })),
  hold: (at: number, press: Point): void =>
    useOutline.setState(({ corners }) => ({
      picked: [at],
      held: { at, corner: corners[at]!, press, isMoved: false },
    })),
  /** The held corner follows. However far it goes, that is one change. */
  drag: (to: Point): void =>
    useOutline.setState(({ held, corners, past }) => {
      if (!held) return {};
      const { at, corner, press, isMoved } = held;
      const moved: Point = [corner[0] + to[0] - press[0], corner[1] + to[1] - press[1]];
      return {
        corners: corners.with(at, moved),
        past: isMoved ? past : [...past, corners],
        held: { ...held, isMoved: true },
      };
    }),
  letGo: (): void => useOutline.setState({ held: null }),
};
