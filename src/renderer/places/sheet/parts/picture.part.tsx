import { Button, OpenFolderButton } from '@renderer/kit';
import { act, query, say, useUnits } from '@renderer/store/useWindow';
import { squaresText } from '@shared/basics/units';
import { withCommas } from '@shared/basics/withCommas';
import type { MapInfo } from '@shared/places/maps';
import { Image } from 'lucide-react';
import { MapLine } from '../../view/MapLine';
import { mapPart, useMapSheet } from '../mapPart';
import { SideFold } from '../SideFold';

export const part = mapPart({ order: 50, InFrame: BattleMapLine, Side: PictureSection });

function BattleMapLine() {
  const { map } = useMapSheet().view;
  const units = useUnits();
  const { gridCols, gridRows } = map;
  if (map.kind !== 'battle') return null;
  return (
    <MapLine>
      <b>Battle map</b>
      {gridCols && gridRows && (
        <span>
          {gridCols} × {gridRows} squares ({squaresText(gridCols, units)} ×{' '}
          {squaresText(gridRows, units)})
        </span>
      )}
    </MapLine>
  );
}

function PictureSection() {
  const { map } = useMapSheet().view;
  const { id: mapId, kind, width, height, source, prompt } = map;
  const size = width && height ? `${withCommas(width)} × ${withCommas(height)}` : 'size unknown';
  return (
    <SideFold icon={Image} title="Picture" brief={size}>
      {source && <p>{prompt === null ? source : `Drawn by AI · ${source}`}</p>}
      <div className="btn-row">
        <Button
          title="A new version of the picture; what lies on the map stays in place"
          onClick={() => void act('map:reimport', { mapId })}
        >
          Re-import picture…
        </Button>
        <OpenFolderButton sub="maps" label="Open maps folder" />
        {kind === 'battle' && (
          <Button onClick={() => void saveImage(map)}>Save image for Roll20…</Button>
        )}
      </div>
      {prompt && (
        <details>
          <summary>What the AI was asked</summary>
          <p>{prompt}</p>
        </details>
      )}
    </SideFold>
  );
}

async function saveImage({ id, gridCols, gridRows }: MapInfo): Promise<void> {
  const file = await query('map:saveImage', { mapId: id });
  if (!file) return;
  const page = `${gridCols ?? '?'} × ${gridRows ?? '?'} units`;
  say(`Saved ${file}. In Roll20, make a page ${page} and stretch the image to it.`);
}
