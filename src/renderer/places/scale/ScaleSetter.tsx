import { Button, Segments } from '@renderer/kit';
import { act, useUnits } from '@renderer/store/useWindow';
import { distanceText, LENGTH_UNITS, type LengthUnit, type Units } from '@shared/basics/units';
import { useState } from 'react';
import { useMapKeys, useMapSheet } from '../sheet/mapPart';
import { useCamera } from '../view/useCamera';
import { GridFields } from './GridFields';
import { StretchBar } from './StretchBar';
import { readDraft, type ScaleDraft, startDraft } from './scaleDraft';

export const KNOWN_LENGTHS: Record<Units, string> = {
  imperial:
    'Known lengths: a town house 20–30 ft wide · a city block about 300 ft · the walled City of London about 1 mi across · a day on foot 24 mi.',
  metric:
    'Known lengths: a town house 6–9 m wide · a city block about 100 m · the walled City of London about 1.6 km across · a day on foot about 38 km.',
};

const UNIT_ORDER: Record<Units, readonly LengthUnit[]> = {
  imperial: LENGTH_UNITS,
  metric: ['m', 'km', 'ft', 'mi'],
};

/** Sets a map's scale by a bar over something of known length, and its grid. */
export function ScaleSetter() {
  const { view, setMode } = useMapSheet();
  const { map } = view;
  const camera = useCamera();
  const units = useUnits();
  const width = map.width ?? 0;
  const [draft, setDraft] = useState(() => startDraft(map, width, camera.visible(), units));
  // Whoever only wants a grid leaves the bar as it came: that is no scale.
  const [isScaled, setScaled] = useState(map.widthKm !== null);
  const [isSaving, setSaving] = useState(false);
  const { length, barKm, widthKm, cols, isGridRight } = readDraft(draft, width);
  const change = (patch: Partial<ScaleDraft>) => setDraft((now) => ({ ...now, ...patch }));
  const scale = (patch: Partial<ScaleDraft>) => {
    change(patch);
    setScaled(true);
  };
  const { hex, lines } = draft;
  const isGridNew =
    cols !== map.gridCols || (cols !== null && (hex !== map.gridHex || lines !== map.gridShown));
  const canSave = (isScaled ? widthKm !== null : isGridNew) && isGridRight && !isSaving;

  const close = () => {
    setMode('view');
    camera.focus();
  };
  const save = async () => {
    if (!canSave) return;
    setSaving(true);
    const bar = isScaled && length !== null ? { len: length, unit: draft.unit } : undefined;
    const done = await act('map:setScale', {
      mapId: map.id,
      widthKm: bar ? widthKm : null,
      bar,
      grid: isGridNew ? { cols, hex, shown: lines } : undefined,
    });
    // What was refused stays here to be mended.
    if (done === undefined) setSaving(false);
    else close();
  };
  const onKey = (key: string) => {
    if (key === 'Escape') close();
    else if (key === 'Enter') void save();
    else return false;
    return true;
  };
  useMapKeys(({ key }) => onKey(key));

  return (
    <>
      <StretchBar draft={draft} km={barKm} units={units} onChange={scale} />
      <form
        className="map-bar"
        aria-label="Set map scale"
        onSubmit={(event) => {
          event.preventDefault();
          void save();
        }}
        onKeyDown={(event) => {
          if (event.key === 'Escape') close();
        }}
      >
        <p>
          <b>Set map scale:</b> stretch the bar over something you know the length of, such as the
          map’s own scale bar or a road.
        </p>
        <div className="map-bar-row">
          The bar is
          <input
            className="input short"
            aria-label="Length of the bar"
            inputMode="decimal"
            autoFocus
            autoComplete="off"
            maxLength={8}
            value={draft.length}
            onFocus={(event) => event.currentTarget.select()}
            onChange={(event) => scale({ length: event.target.value })}
          />
          <select
            className="select short"
            aria-label="Unit of the length"
            value={draft.unit}
            onChange={(event) => scale({ unit: event.target.value as LengthUnit })}
          >
            {UNIT_ORDER[units].map((unit) => (
              <option key={unit}>{unit}</option>
            ))}
          </select>
          long.
          <output className={isScaled && widthKm === null ? 'problem' : undefined}>
            {!isScaled ? (
              'No scale yet: stretch the bar, and type how long it is.'
            ) : widthKm === null ? (
              'Type a length from 1 to 999.'
            ) : (
              <>
                The whole map is <b>{distanceText(widthKm, units)}</b> across.
              </>
            )}
          </output>
        </div>
        <p className="hint">{KNOWN_LENGTHS[units]}</p>
        <GridFields draft={draft} isRight={isGridRight} units={units} onChange={change} />
        <div className="map-bar-row">
          <Segments
            label="Units"
            value={units}
            choices={[
              { value: 'imperial', label: 'Miles', title: UNITS_HINT },
              { value: 'metric', label: 'Kilometres', title: UNITS_HINT },
            ]}
            onChange={(units) => void act('campaign:update', { units })}
          />
          <span className="gap" />
          <Button onClick={close}>Cancel (Esc)</Button>
          <Button look="main" submit disabled={!canSave}>
            Save
          </Button>
        </div>
      </form>
    </>
  );
}

const UNITS_HINT = 'Miles and feet, or kilometres and metres, everywhere in this campaign';
