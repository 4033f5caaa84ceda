import { D20Prop } from '@renderer/calendar/props';
import { Button, Field, Icon, useOnce } from '@renderer/kit';
import { useSpoken } from '@renderer/kit/speak';
import { act, useUnits } from '@renderer/store/useWindow';
import { round1, typedDecimal } from '@shared/basics/numbers';
import { KM_PER_MILE, toKm, type Units } from '@shared/basics/units';
import type { MapInfo } from '@shared/places/maps';
import { WORLD_SIZE_KM, type WorldSize, worldSummary } from '@shared/worlds/world';
import { useState } from 'react';
import { FIRST_MAP_NAME, guidePlace } from '../guidePlace';
import { Chart } from './Chart';
import { randomSeed, useWaitingWorld } from './useWaitingWorld';
import { WorldChoices } from './WorldChoices';

const WIDEST = 100_000;

interface WorldMakerProps {
  onBack: () => void;
  onKept: (map: MapInfo) => void;
}

/** Draws worlds until the game master keeps one. */
export function WorldMaker({ onBack, onKept }: WorldMakerProps) {
  const units = useUnits();
  const { world, options, isBusy, isStopped, isReady, keptAs, ask } = useWaitingWorld();
  const name = guidePlace.use((place) => place.mapName);
  const [typedWidth, setTypedWidth] = useState<string>();
  const usualWidth = String(widthOf(options?.size ?? 'medium', units));
  const shownName = name.trim() || FIRST_MAP_NAME;
  const whyNone = keptAs
    ? `This world is kept as “${keptAs.name}”.`
    : 'No world was drawn. Roll a new one.';
  const noWorld = isStopped ? whyNone : 'Drawing…';
  const isThere = isReady ? `The world is there: ${worldSummary(world!.regions)}.` : '';
  useSpoken(isBusy || isStopped ? noWorld : isThere);

  const [keep, isKeeping] = useOnce(async () => {
    const width = Math.min(WIDEST, typedDecimal(typedWidth ?? usualWidth) ?? 0);
    const widthKm = width ? toKm(width, units) : null;
    const kept = { pendingId: world!.pendingId, name: shownName, widthKm };
    const map = await act('world:keep', kept);
    if (map) onKept(map);
  });
  const [goBack] = useOnce(async () => {
    onBack();
    await act('world:discard');
  });

  return (
    <main className="workspace world-table" aria-label="Getting started">
      {world && (!isStopped || isKeeping) ? (
        <Chart
          picture={world}
          places={world.regions}
          title={shownName}
          left={worldSummary(world.regions)}
          right={`Seed ${world.options.seed}`}
        />
      ) : (
        <div className="world-chart">
          <p>
            {noWorld}{' '}
            {isStopped && keptAs && (
              <Button look="link" onClick={() => onKept(keptAs)}>
                Go on with it
              </Button>
            )}
          </p>
        </div>
      )}
      <section className="side world-side" aria-label="Your world">
        <button type="button" className="world-back" onClick={() => void goBack()}>
          <Icon icon="rail-back" />
          Other ways to get a map
        </button>
        {options && (
          <div className="world-choices">
            <button
              type="button"
              className="world-roll"
              data-rolling={isBusy || undefined}
              onClick={() => void ask({ ...options, seed: randomSeed() })}
            >
              <D20Prop />
              <span>
                <b>{isBusy ? 'Drawing…' : 'Roll a new world'}</b>
                <i>Same settings, other shores</i>
              </span>
            </button>
            <WorldChoices
              options={options}
              onChoose={(choice) => {
                if (choice.size) setTypedWidth(undefined);
                void ask({ ...options, ...choice });
              }}
            />
          </div>
        )}
        <div className="world-keep">
          <Field id="world-name" label="Map name">
            <input
              id="world-name"
              className="input"
              maxLength={200}
              value={name}
              onChange={(event) => guidePlace.set({ mapName: event.target.value })}
            />
          </Field>
          <Field
            id="world-width"
            label={units === 'imperial' ? 'Miles across' : 'Kilometres across'}
            hint="You can change this later to adjust travel times."
          >
            <input
              id="world-width"
              className="input"
              inputMode="decimal"
              maxLength={9}
              value={typedWidth ?? usualWidth}
              onChange={(event) => setTypedWidth(event.target.value)}
            />
          </Field>
          <Button look="main" disabled={!isReady || isKeeping} onClick={() => void keep()}>
            Keep this map
          </Button>
          <p className="hint">
            Each place becomes a Location card. Names and borders can be changed later.
          </p>
        </div>
      </section>
    </main>
  );
}

function widthOf(size: WorldSize, units: Units): number {
  const km = WORLD_SIZE_KM[size];
  return units === 'imperial' ? round1(km / KM_PER_MILE) : km;
}
