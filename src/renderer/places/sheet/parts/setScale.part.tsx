import { Button, CheckBox, Tool } from '@renderer/kit';
import { act, useUnits } from '@renderer/store/useWindow';
import { distanceText } from '@shared/basics/units';
import { Ruler } from 'lucide-react';
import { KNOWN_LENGTHS, ScaleSetter } from '../../scale/ScaleSetter';
import { mapPart, useMapSheet } from '../mapPart';
import { SideFold } from '../SideFold';

export const part = mapPart({
  order: 15,
  tools: { DRAW: ScaleTool },
  modes: { scale: ScaleSetter },
  Side: ScaleSection,
  help: '“Scale and grid” tells how far the map is across, and draws squares or hexes over it.',
  menu: ({ view, setMode }, _, on) => [
    {
      label: on.closest('.scale-key') ? 'Set the scale…' : 'Scale and grid…',
      disabled: !view.map.width,
      onClick: () => setMode('scale'),
    },
  ],
});

function ScaleTool() {
  const { view, mode, setMode } = useMapSheet();
  return (
    <Tool
      icon={Ruler}
      pressed={mode === 'scale'}
      disabled={!view.map.width || (mode !== 'view' && mode !== 'scale')}
      title="Set the scale, units and grid in the bar at the top of the map"
      onClick={() => setMode(mode === 'scale' ? 'view' : 'scale')}
    >
      Scale and grid
    </Tool>
  );
}

function ScaleSection() {
  const { view, setMode } = useMapSheet();
  const { id: mapId, kind, widthKm, scaleKey, width } = view.map;
  const units = useUnits();
  if (kind === 'battle') return null;
  const across = widthKm && distanceText(widthKm, units);
  return (
    <SideFold icon={Ruler} title="Scale" brief={across ? `${across} across` : 'not set yet'}>
      {across ? (
        <>
          <p>
            The map is {across} across ·{' '}
            <Button look="link" onClick={() => setMode('scale')}>
              Change…
            </Button>
          </p>
          <CheckBox
            checked={scaleKey}
            onChange={(shown) => void act('map:setScaleKey', { mapId, shown })}
          >
            Show the scale key on the map
          </CheckBox>
          <p className="hint">Drag the key to move it; right-click it to hide it.</p>
        </>
      ) : (
        <p>
          <Button look="link" disabled={!width} onClick={() => setMode('scale')}>
            Set map scale…
          </Button>{' '}
          to work out distance and time
        </p>
      )}
      <p className="hint">{KNOWN_LENGTHS[units]}</p>
    </SideFold>
  );
}
