import { Button, CheckBox, Dialog, DialogFoot, openDialog } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, query } from '@renderer/store/useWindow';
import type { MapInfo } from '@shared/places/maps';
import { useState } from 'react';

/** Has the DM choose a map's picture. Beside other world maps, it then asks which one to show. */
export async function askImportMap(): Promise<MapInfo | null> {
  const desk = await query('desk:view');
  const isFirst = !desk?.maps.some(({ kind }) => kind !== 'battle');
  const map = await act('map:importDialog');
  if (map && !isFirst) openDialog((onClose) => <MapAddedAsk map={map} onClose={onClose} />);
  return map ?? null;
}

function MapAddedAsk({ map, onClose }: { map: MapInfo; onClose: () => void }) {
  const [isShown, setShown] = useState(true);
  const [isMoving, setMoving] = useState(false);
  const isPlaced = useAnswer('live:where')?.place;
  const confirm = async () => {
    if (isShown && (await act('map:setActive', { mapId: map.id })) === undefined) return;
    if (isMoving && (await act('party:toMap', { mapId: map.id })) === undefined) return;
    onClose();
  };
  return (
    <Dialog open title="Map added" kind="ask-box" onClose={onClose}>
      <p>
        <b>{map.name}</b> is added to your maps. The other maps stay as they are; switch with the
        map’s name ▾.
      </p>
      <CheckBox checked={isShown} onChange={setShown}>
        Show it now
      </CheckBox>
      <CheckBox checked={isMoving} onChange={setMoving}>
        Move the party token here
      </CheckBox>
      {isMoving && (
        <p className="hint">
          {isPlaced
            ? 'The token leaves its map at once: no travel, no time passes. A trip under way ends where they are.'
            : 'The token goes in the middle of the map; drag it where they are.'}
        </p>
      )}
      <p className="hint">
        Places you draw on it with the name of a place on another map are linked to that place’s
        card.
      </p>
      <DialogFoot>
        <Button onClick={onClose}>Not now</Button>
        <Button look="main" autoFocus onClick={() => void confirm()}>
          OK
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
