import { AiWait, TryAgain } from '@renderer/ai/AiSuggestion';
import { AskReceipt } from '@renderer/ai/AskReceipt';
import { useAsking } from '@renderer/ai/useAsking';
import { Button, Dialog, DialogFoot, Field, useOnce } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { findById } from '@shared/basics/findById';
import type { MapInfo } from '@shared/places/maps';
import { worldsRequests } from '@shared/worlds/requests';
import { useEffect, useState } from 'react';
import { FoundOnMap } from './FoundOnMap';
import { ProposalRow } from './ProposalRow';
import { keptRegions, useProposals } from './proposals';

interface RegionFinderProps {
  mapId: string;
  onDraw?: () => void;
  onClose: () => void;
}

/** An AI looks at a map for its seas, lands and towns; the game master chooses which of them to add. */
export function RegionFinder({ mapId, onClose, onDraw }: RegionFinderProps) {
  const maps = useAnswer('desk:view')?.maps;
  const map = maps && findById(maps, mapId);
  const isGone = !!maps && !map;
  useEffect(() => {
    if (!isGone) return;
    say('That map is no longer in the campaign. Bring it back from History first.', true);
    onClose();
  }, [isGone, onClose]);
  return map ? <Finder map={map} onDraw={onDraw} onClose={onClose} /> : null;
}

function Finder({ map, onDraw, onClose }: Omit<RegionFinderProps, 'mapId'> & { map: MapInfo }) {
  const mapId = map.id;
  const asking = useAsking(worldsRequests, 'world:findRegions', {
    key: mapId,
    input: (words) => ({ mapId, ask: words }),
  });
  const { answer, isBusy, discard } = asking;
  const known = useAnswer('world:knownPlaces', { mapId }) ?? {};
  const { proposals, change, tickAll } = useProposals(mapId, answer?.regions ?? [], known);
  const [pickedAt, pick] = useState<number | null>(null);
  const picked = pickedAt !== null && proposals[pickedAt]?.isTicked ? pickedAt : null;
  const hasFound = proposals.length > 0;
  const kept = keptRegions(proposals);
  const chosen = picked === null ? undefined : proposals[picked];

  const find = async () => {
    pick(null);
    await asking.ask();
  };
  const [add, isAdding] = useOnce(async () => {
    const added = await act('world:addRegions', { mapId, regions: kept, source: answer!.source });
    if (!added) return;
    await discard();
    const cards = added.length === 1 ? 'with its Location card' : 'each with a Location card';
    say(`Added ${counted(added.length, 'region')} to ${map.name}, ${cards}.`);
    onClose();
  });
  const drawButton = onDraw && (
    <Button
      onClick={() => {
        onClose();
        onDraw();
      }}
    >
      Draw them myself
    </Button>
  );
  return (
    <Dialog
      open
      title={`Regions of ${map.name}`}
      kind="region-finder"
      busy={isBusy}
      onClose={onClose}
    >
      <div className="region-finder">
        <div className="finder-table on-table">
          <FoundOnMap
            map={map}
            proposals={proposals}
            picked={picked}
            onPick={pick}
            onShape={(at, polygon) => change(at, { polygon })}
          />
          {answer && hasFound && (
            <p>
              Found by <b>✦ {answer.source}</b>
              {answer.dropped > 0 && ` · ${counted(answer.dropped, 'outline')} could not be read`}
            </p>
          )}
        </div>
        <section className="finder-side" aria-label="Mark out regions">
          {hasFound ? (
            <>
              <p className="finder-lead">
                <b>✦ Found by AI:</b> tick what you keep, and change any name. Click a region to
                move its border.
              </p>
              {chosen && (
                <div className="border-of">
                  <b>
                    <span>Border of</span> {chosen.name.trim() || 'this region'}
                  </b>
                  <Button
                    onClick={() => change(picked!, { polygon: answer!.regions[picked!]!.polygon })}
                  >
                    Reset border
                  </Button>
                  <Button onClick={() => pick(null)}>Done</Button>
                </div>
              )}
              <ul className="found-places">
                {proposals.map((proposal, at) => (
                  <ProposalRow
                    // biome-ignore lint/suspicious/noArrayIndexKey: names change, and their order doesn't
                    key={at}
                    proposal={proposal}
                    isPicked={at === picked}
                    onPick={() => pick(at)}
                    onChange={(patch) => change(at, patch)}
                  />
                ))}
              </ul>
            </>
          ) : (
            <div className="finder-ask">
              <p>
                The AI looks for seas, lands (forests, mountains, deserts…) and towns on this map.
                You choose which of them to keep.
              </p>
              <Field id="finder-ask" label="Anything else to include">
                <textarea
                  id="finder-ask"
                  className="area"
                  data-nothing-lost
                  rows={4}
                  maxLength={600}
                  placeholder="Cities have a tower as their sign; the forest in the north is the Elderwood"
                  value={asking.words}
                  onChange={({ target }) => asking.type(target.value)}
                />
              </Field>
              {answer && (
                <p className="problem" role="alert">
                  The AI found no regions it could outline. Try another map, or draw them yourself.
                </p>
              )}
              <AskReceipt what="the picture of this map and your words" size={asking.size} />
              <p className="hint">It must be a model that can see pictures.</p>
            </div>
          )}
          <AiWait asking={asking} />
        </section>
      </div>
      <DialogFoot
        left={
          hasFound ? (
            <>
              <Button look="danger" onClick={() => void discard()}>
                Discard
              </Button>
              <Button onClick={tickAll}>Tick all</Button>
              <TryAgain {...asking.again} ask={find} />
            </>
          ) : (
            <Button onClick={onClose}>Cancel</Button>
          )
        }
      >
        {drawButton}
        {hasFound ? (
          <Button
            look="main"
            disabled={kept.length === 0 || isAdding || isBusy}
            onClick={() => void add()}
          >
            Add {kept.length} selected
          </Button>
        ) : (
          <Button look="main" disabled={isBusy} onClick={() => void find()}>
            {isBusy ? 'Examining map…' : 'Find regions with AI'}
          </Button>
        )}
      </DialogFoot>
    </Dialog>
  );
}
