import { useJobs, waitingJob } from '@renderer/store/jobs';
import { campaignStore } from '@renderer/store/stores';
import type { PlaceShapeInput } from '@shared/places/requests';
import { placeKey } from '@shared/places/whereabouts';

/** What was changed about a found region before it is added. */
export interface Change
  extends Partial<Pick<PlaceShapeInput, 'name' | 'kind' | 'biome' | 'polygon'>> {
  isTicked?: boolean;
}

/** By the job that found them: what is ticked and typed outlives the dialog. */
const useChanges = campaignStore<Record<string, Record<number, Change>>>(() => ({}));
const NONE: Record<number, Change> = {};

export type Proposal = PlaceShapeInput & {
  isTicked: boolean;
  /** It has a card of that name, which may be on this map already. */
  known: 'yours' | 'on the map' | null;
};

/** The found regions as they are now, and what changes one. */
export function useProposals(
  mapId: string,
  found: readonly PlaceShapeInput[],
  cards: Record<string, boolean>,
) {
  const jobId = useJobs((jobs) => waitingJob(jobs, 'world:findRegions', mapId))?.id ?? '';
  const changes = useChanges((all) => all[jobId]) ?? NONE;
  const proposals = found.map((region, at): Proposal => {
    const now = { ...region, ...changes[at] };
    const onMap = cards[placeKey(now.name)];
    const known = onMap ? 'on the map' : onMap === false ? 'yours' : null;
    // What is on the map already keeps its outline, unless the game master says otherwise.
    return { ...now, isTicked: changes[at]?.isTicked ?? !onMap, known };
  });
  const change = (at: number, patch: Change) =>
    useChanges.setState((all) => {
      const mine = all[jobId] ?? NONE;
      return { [jobId]: { ...mine, [at]: { ...mine[at], ...patch } } };
    });
  const tickAll = () => {
    for (const at of found.keys()) change(at, { isTicked: true });
  };
  return { proposals, change, tickAll };
}

/** Those that are ticked and have a name. Each stays in its land, if that is added too. */
export function keptRegions(proposals: readonly Proposal[]): PlaceShapeInput[] {
  const kept = proposals.filter(({ isTicked, name }) => isTicked && name.trim());
  return kept.map(({ name, kind, biome, polygon, parent, summary }, at) => {
    const land = parent === null ? -1 : kept.indexOf(proposals[parent]!);
    const isBefore = land >= 0 && land < at;
    return { name: name.trim(), kind, biome, polygon, summary, parent: isBefore ? land : null };
  });
}
