import { Button, ScreenFrame, ScreenHeader, Tabs } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { useEffect } from 'react';
import { FIRST_MAP_NAME, guidePlace } from '../guidePlace';
import { WorldMaker } from '../worldMaker/WorldMaker';
import { finishGuide } from './finishGuide';
import { MapStep } from './MapStep';
import { NotesStep } from './NotesStep';
import { RegionsStep } from './RegionsStep';
import { useIsFurtherMap } from './useIsFurtherMap';

const TITLES = {
  map: 'First, a map of your world',
  regions: 'The lands of your world',
  notes: 'Then, your notes',
};

const STEPS = [
  { value: 'map', label: '1. World map' },
  { value: 'regions', label: '2. Regions' },
  { value: 'notes', label: '3. Your notes' },
] as const;

/** The first three steps of a campaign: its world, the lands of it, and what is written already. */
export function GuideScreen() {
  const step = guidePlace.use((place) => place.step);
  const isMaking = guidePlace.use((place) => place.isMaking);
  const setMaking = (isMaking: boolean) => guidePlace.set({ isMaking });
  // Whoever comes back begins with the ways again; a world that was drawn still waits.
  useEffect(() => () => guidePlace.set({ isMaking: false }), []);
  const isFurther = useIsFurtherMap();
  return (
    <ScreenFrame>
      <ScreenHeader title={isFurther && step === 'map' ? 'A new map' : TITLES[step]}>
        {isFurther ? (
          <Button look="bar" onClick={() => void useWindow.getState().goTo('map')}>
            Back to the map
          </Button>
        ) : (
          <Button
            look="bar"
            title="You can open this guide again from Setup"
            onClick={() => void finishGuide('desk')}
          >
            Skip the guide
          </Button>
        )}
      </ScreenHeader>
      {!isFurther && (
        <div className="viewbar">
          <span className="caps">Getting started</span>
          <Tabs
            look="head-tabs"
            label="Steps"
            value={step}
            choices={STEPS}
            onChange={(step) => guidePlace.set({ step })}
          />
        </div>
      )}
      {step === 'map' && !isMaking && <MapStep onMake={() => setMaking(true)} />}
      {step === 'map' && isMaking && (
        <WorldMaker
          onBack={() => setMaking(false)}
          onKept={(map) => {
            setMaking(false);
            guidePlace.set({
              step: 'regions',
              mapId: map.id,
              isMade: true,
              mapName: FIRST_MAP_NAME,
            });
          }}
        />
      )}
      {step === 'regions' && <RegionsStep />}
      {step === 'notes' && <NotesStep />}
    </ScreenFrame>
  );
}
