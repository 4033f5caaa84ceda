import { Button, CheckBox, useOnce } from '@renderer/kit';
import { guidePlace } from '@renderer/places/guidePlace';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { isBuilt } from '@renderer/store/screens';
import { windowStore } from '@renderer/store/stores';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { newPicture } from '../adding/adding';
import { worldMapToOffer } from '../canvas/content/mapPictures';
import { useCanvasStore } from '../canvas/useCanvas';

/** Holds until the window closes. */
const useDismissed = windowStore(() => ({ isDismissed: false }));

/** Offers the world map to the board of all cards: first with a word on its use, then in one line. */
export function MapHint() {
  const view = useWindow((s) => s.view!);
  const maps = useAnswer('desk:view')?.maps;
  const { isDismissed } = useDismissed();
  const { layer, mapHintOff } = useBoardPrefs();
  if (!maps || view.board.storylineId || view.items.length === 0) return null;
  const worldMap = worldMapToOffer(view, maps);
  const isShort = isDismissed || mapHintOff;
  if (worldMap) {
    if (!isShort) return <OfferMap mapId={worldMap.id} />;
    return layer === 'cards' && <OfferBriefly mapId={worldMap.id} />;
  }
  const hasWorldMap = maps.some(({ kind }) => kind !== 'battle');
  return !isShort && !hasWorldMap && isBuilt('guide') && <SuggestMap />;
}

function AddMap({ mapId, look }: { mapId: string; look: 'main' | 'link' }) {
  const canvas = useCanvasStore();
  const [add] = useOnce(() => newPicture(canvas, { mapId }));
  return (
    <Button look={look} onClick={() => void add()}>
      Add world map
    </Button>
  );
}

function OfferBriefly({ mapId }: { mapId: string }) {
  return (
    <p className="board-banner map-offer">
      The world map is not on this board. <AddMap mapId={mapId} look="link" />
    </p>
  );
}

function OfferMap({ mapId }: { mapId: string }) {
  return (
    <aside className="parchment-note board-hint">
      <h2>The world map is not on this board</h2>
      <p>
        Put it here, then drop people, monsters and encounters on its regions to see where
        everything is.
      </p>
      <div className="btn-row">
        <AddMap mapId={mapId} look="main" />
        <Dismiss />
      </div>
      <NeverAgain />
    </aside>
  );
}

function SuggestMap() {
  return (
    <aside className="parchment-note board-hint">
      <h2>No world map yet</h2>
      <p>
        Make or import a map on the Map screen, draw its regions, then put the world map here: drop
        people, monsters and encounters on its regions to see where everything is.
      </p>
      <div className="btn-row">
        <Button look="main" onClick={() => void guidePlace.goTo({ step: 'map', isFurther: false })}>
          Create or import a world map
        </Button>
        <Dismiss />
      </div>
      <NeverAgain />
    </aside>
  );
}

const Dismiss = () => (
  <Button onClick={() => useDismissed.setState({ isDismissed: true })}>Dismiss</Button>
);

function NeverAgain() {
  const { mapHintOff, set } = useBoardPrefs();
  return (
    <CheckBox checked={mapHintOff} onChange={(mapHintOff) => set({ mapHintOff })}>
      Don’t show this again
    </CheckBox>
  );
}
