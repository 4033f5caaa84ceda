import { CheckBox } from '@renderer/kit';
import { squaresText, type Units } from '@shared/basics/units';
import { GRID_MAX, GRID_MIN } from '@shared/places/maps';
import type { ScaleDraft } from './scaleDraft';

interface GridFieldsProps {
  draft: ScaleDraft;
  /** Whether a grid can have so many columns. */
  isRight: boolean;
  units: Units;
  onChange: (patch: Partial<ScaleDraft>) => void;
}

/** The lines over a battle map: how many across, and of what shape. */
export function GridFields({ draft, isRight, units, onChange }: GridFieldsProps) {
  return (
    <div className="map-bar-row">
      <label
        title={`For battle maps: ${GRID_MIN} to ${GRID_MAX} across, ${squaresText(1, units)} each; empty for no grid. Corvane draws the lines, so they always line up.`}
      >
        Grid{' '}
        <input
          className="input short"
          inputMode="numeric"
          autoComplete="off"
          placeholder="none"
          maxLength={6}
          value={draft.cols}
          onChange={(event) => onChange({ cols: event.target.value })}
        />
      </label>
      <select
        className="select shape"
        aria-label="Shape of the grid"
        disabled={!draft.cols.trim()}
        value={draft.hex ? 'hex' : 'square'}
        onChange={(event) => onChange({ hex: event.target.value === 'hex' })}
      >
        <option value="square">squares across</option>
        <option value="hex">hexes across</option>
      </select>
      <CheckBox
        checked={draft.lines}
        disabled={!draft.cols.trim()}
        onChange={(lines) => onChange({ lines })}
      >
        Show lines
      </CheckBox>
      {!isRight && (
        <output className="problem">
          {GRID_MIN} to {GRID_MAX}, or empty.
        </output>
      )}
    </div>
  );
}
