import { campaignStore } from '@renderer/store/stores';
import { query } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import type { PathDraft } from './pathDraft';
import type { PendingMove, Surface } from './pendingMove';

interface Travels {
  /** What this window shows now, or showed last. */
  on: Surface;
  /** The map that all this is on. */
  mapId: string | null;
  move: PendingMove | null;
  /** The way that is being drawn for it. */
  draft: PathDraft | null;
  /** The trip whose stops lie on the map. */
  tripId: string | null;
  /** The group whose trips the log shows; null for the party's. */
  loggedId: string | null;
}

const NOTHING: Travels = {
  on: 'sheet',
  mapId: null,
  move: null,
  draft: null,
  tripId: null,
  loggedId: null,
};

/** What is being planned on the map that this window shows. */
export const useTravels = campaignStore<Travels>(() => NOTHING);

/** A map is shown. A plan that waits there goes on; another map begins with nothing planned. */
export const openTravels = (mapId: string, on: Surface): void =>
  useTravels.setState((now) => (now.mapId === mapId ? { on } : { ...NOTHING, mapId, on }));

/** What is planned there. */
export const useMoveOn = (on: Surface): PendingMove | null =>
  useTravels(({ move }) => (move?.on === on ? move : null));

let moves = 0;

/** Asks how far it is, and has the game master confirm the move; the clock and the party stay until then. */
export async function proposeMove(
  { map }: MapScreenView,
  to: Point,
  group: PendingMove['group'] = null,
  path: Point[] | null = null,
): Promise<void> {
  const id = ++moves;
  const estimate = await estimateTo(map.id, to, group);
  // The answer may come after another token was dropped, or another map opened.
  const { mapId, on } = useTravels.getState();
  if (estimate && id === moves && mapId === map.id)
    useTravels.setState({ move: { id, on, group, to, path, estimate } });
}

/** The window of the move that waits stays as it is: only the way is measured anew. */
export async function measureAgain(mapId: string): Promise<void> {
  const { move } = useTravels.getState();
  const estimate = move && (await estimateTo(mapId, move.to, move.group));
  if (!estimate) return;
  useTravels.setState((now) =>
    now.move?.id === move.id ? { move: { ...now.move, estimate } } : now,
  );
}

const estimateTo = (mapId: string, [x, y]: Point, group: PendingMove['group']) =>
  query('party:estimate', { mapId, x, y, groupId: group?.id });

/** The move was made, or thought better of. */
export const endMove = (): void => useTravels.setState({ move: null, draft: null });
