import { Tool } from '@renderer/kit';
import { act, useUnits, useWindow } from '@renderer/store/useWindow';
import type { Units } from '@shared/basics/units';
import { RulerDimensionLine } from 'lucide-react';
import { ScaleKey } from '../../scale/ScaleKey';
import { mapPart, useMapSheet } from '../mapPart';

export const part = mapPart({
  order: 20,
  InFrame: Key,
  tools: { SHOW: KeyTool },
  menu: ({ view: { map } }, _, on) =>
    on.closest('.scale-key')
      ? [
          unitsEntry('Miles', 'imperial'),
          unitsEntry('Kilometres', 'metric'),
          { label: 'Hide the scale key', onClick: () => showKey(map.id, false) },
        ]
      : [],
});

const unitsEntry = (label: string, units: Units) => ({
  label,
  checked: (useWindow.getState().info?.units ?? 'imperial') === units,
  onClick: () => void act('campaign:update', { units }),
});

const showKey = (mapId: string, shown: boolean) => void act('map:setScaleKey', { mapId, shown });

function Key() {
  const { view, mode } = useMapSheet();
  return mode !== 'scale' && <ScaleKey map={view.map} hasMenu />;
}

/** Without a scale it leads to where one is set. */
function KeyTool() {
  const { view, mode, setMode } = useMapSheet();
  const { id, widthKm, scaleKey } = view.map;
  const units = useUnits() === 'imperial' ? 'miles' : 'kilometres';
  return (
    <Tool
      icon={RulerDimensionLine}
      pressed={!!widthKm && scaleKey}
      disabled={mode !== 'view'}
      title={widthKm ? `Show how long some ${units} are` : 'This map has no scale yet: set one'}
      onClick={() => (widthKm ? showKey(id, !scaleKey) : setMode('scale'))}
    >
      Scale key
    </Tool>
  );
}
