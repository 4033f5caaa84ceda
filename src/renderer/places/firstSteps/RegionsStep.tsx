import { Button, Icon } from '@renderer/kit';
import { useAnswer, useAnswerOrFailure } from '@renderer/store/useAnswer';
import { counted } from '@shared/basics/counted';
import { typeLabelOf } from '@shared/cards/typeLooks';
import type { MapScreenView } from '@shared/places/mapScreen';
import { Sparkles } from 'lucide-react';
import { openRegionFinder } from '../finder/openRegionFinder';
import { guidePlace } from '../guidePlace';
import { Chart } from '../worldMaker/Chart';
import { finishOnMap } from './finishGuide';
import { useIsFurtherMap } from './useIsFurtherMap';

/** The lands of the chosen map: those it came with, or the way to draw them. */
export function RegionsStep() {
  const desk = useAnswer('desk:view');
  const chosenId = guidePlace.use((place) => place.mapId);
  // What was made here may have been undone since.
  const map = desk?.maps.find(({ id }) => id === chosenId) ?? desk?.map;
  if (!desk) return null;
  if (!map) return <NoMapYet />;
  return <LandsOf key={map.id} mapId={map.id} isChosen={map.id === chosenId} />;
}

function NoMapYet() {
  return (
    <main className="workspace first-ways" aria-label="Getting started">
      <p className="first-lead">There is no map yet. Regions are drawn on a map.</p>
      <div className="btn-row">
        <Button look="main" onClick={() => guidePlace.set({ step: 'map' })}>
          Choose a map
        </Button>
        <Button onClick={nextStep}>Start without a map</Button>
      </div>
    </main>
  );
}

const nextStep = () => guidePlace.set({ step: 'notes' });

function LandsOf({ mapId, isChosen }: { mapId: string; isChosen: boolean }) {
  const isMade = guidePlace.use((place) => place.isMade) && isChosen;
  const { answer: view } = useAnswerOrFailure('mapscreen:view', { mapId });
  if (!view) return null;
  return (
    <main className="workspace world-table" aria-label="Getting started">
      <Chart picture={view.map} places={view.regions} title={view.map.name} />
      <section className="side world-side world-kept" aria-label="The lands of your world">
        {isMade ? <MadeLands view={view} /> : <LandsToDraw view={view} />}
      </section>
    </main>
  );
}

function MadeLands({ view: { map, regions } }: { view: MapScreenView }) {
  const isFurther = useIsFurtherMap();
  const first = regions.toReversed().slice(0, 6);
  return (
    <>
      <h2>{map.name} is on the desk</h2>
      <p>
        It has {counted(regions.length, 'region')}, seas and settlements included, each with a
        Location card.
      </p>
      <div className="world-pile">
        <header>
          <b>{regions.length}</b>
          <h3>{typeLabelOf('LOCATION', regions.length)}</h3>
          <Icon icon="emblem-location" className="emblem" />
        </header>
        <p>
          {first.map(({ name }) => name).join(', ')}
          {regions.length > first.length && '…'}
        </p>
      </div>
      <p>
        On the Map, click a region to rename it, change its terrain type, write notes, or redraw its
        edges.
      </p>
      <div className="world-next">
        {!isFurther && (
          <Button look="main" onClick={nextStep}>
            Next: Notes
          </Button>
        )}
        <Button look={isFurther ? 'main' : 'plain'} onClick={() => void finishOnMap(map.id)}>
          Open the map now
        </Button>
      </div>
    </>
  );
}

function LandsToDraw({ view: { map, regions } }: { view: MapScreenView }) {
  const isFurther = useIsFurtherMap();
  return (
    <>
      <h2>{map.name}</h2>
      <p>
        {regions.length
          ? `${counted(regions.length, 'region')} so far, each with a Location card.`
          : 'An AI can look for the seas, lands and towns of this map. Or draw a line around a kingdom, a forest or a town yourself: each becomes a region with its own Location card.'}
      </p>
      <p>People, shops and encounters can then be there, and the party can travel to them.</p>
      <div className="world-next">
        <Button
          look="main"
          icon={Sparkles}
          onClick={() => openRegionFinder(map.id, () => void finishOnMap(map.id))}
        >
          Find regions with AI
        </Button>
        <Button onClick={() => void finishOnMap(map.id)}>Draw them myself on the Map</Button>
        {!isFurther && <Button onClick={nextStep}>Next: Notes</Button>}
      </div>
    </>
  );
}
