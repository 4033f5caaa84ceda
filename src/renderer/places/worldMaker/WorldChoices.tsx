import { Radio, Segments, ShortField, Slider } from '@renderer/kit';
import {
  LAND_SHARE,
  MOST_SETTLEMENTS,
  WORLD_CLIMATES,
  type WorldClimate,
  type WorldOptions,
} from '@shared/worlds/world';
import { useState } from 'react';

const SIZES = [
  { value: 'small', label: 'Small' },
  { value: 'medium', label: 'Medium' },
  { value: 'large', label: 'Large' },
] as const;

const CLIMATES: Record<WorldClimate, string> = {
  cold: 'Cold: tundra and ice',
  temperate: 'Temperate',
  warm: 'Warm: deserts and jungle',
};

interface WorldChoicesProps {
  options: WorldOptions;
  onChoose: (choice: Partial<WorldOptions>) => void;
}

/** What kind of world it shall be. */
export function WorldChoices({ options, onChoose }: WorldChoicesProps) {
  const { size, climate, settlements } = options;
  const [sliding, setSliding] = useState<number | null>(null);
  const land = sliding ?? options.land;
  const settle = (count: number) => onChoose({ settlements: held(count) });
  return (
    <>
      <div className="field">
        <span className="field-label">Size</span>
        <Segments
          label="Size"
          value={size}
          choices={SIZES}
          onChange={(size) => onChoose({ size })}
        />
      </div>
      <Slider
        id="world-land"
        label={`Land and sea (${Math.round(land * 100)}% land)`}
        value={land}
        min={LAND_SHARE.least}
        max={LAND_SHARE.most}
        step={0.05}
        onChange={setSliding}
        onCommit={(land) => {
          setSliding(null);
          onChoose({ land });
        }}
      />
      <div className="field world-climate" role="radiogroup" aria-label="Climate">
        <span className="field-label">Climate</span>
        <div>
          {WORLD_CLIMATES.map((one) => (
            <Radio
              key={one}
              name="world-climate"
              checked={one === climate}
              onChange={() => onChoose({ climate: one })}
            >
              {CLIMATES[one]}
            </Radio>
          ))}
        </div>
      </div>
      <div className="field world-towns">
        <label htmlFor="world-towns">Cities, towns and villages</label>
        <button
          type="button"
          aria-label="One fewer"
          disabled={settlements === 0}
          onClick={() => settle(settlements - 1)}
        >
          −
        </button>
        <ShortField
          id="world-towns"
          className="input"
          inputMode="numeric"
          maxLength={4}
          value={String(settlements)}
          accept={(text) => String(held(Number(text)))}
          onCommit={(text) => settle(Number(text))}
        />
        <button
          type="button"
          aria-label="One more"
          disabled={settlements === MOST_SETTLEMENTS}
          onClick={() => settle(settlements + 1)}
        >
          +
        </button>
      </div>
    </>
  );
}

/** What isn't a number counts as none. */
const held = (count: number): number =>
  Math.min(MOST_SETTLEMENTS, Math.max(0, Math.round(count) || 0));
