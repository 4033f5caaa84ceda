import { Button, CheckBox, Dialog, DialogFoot } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import type { MapInfo } from '@shared/places/maps';
import { useState } from 'react';
import { create } from 'zustand';

type NewMap = Pick<MapInfo, 'id' | 'name'>;

const useMapAddedAsk = create<{ map: NewMap | null }>(() => ({ map: null }));

/** Has the DM choose a map's picture. Beside other world maps, it then asks which one to show. */
export async function askImportMap(): Promise<MapInfo | null> {
  const { query, act } = useBoard.getState();
  const desk = await query('desk:view');
  const isFirst = !desk?.maps.some(({ kind }) => kind !== 'battle');
  const map = await act('map:importDialog');
  if (map && !isFirst) useMapAddedAsk.setState({ map });
  return map ?? null;
}

/** Draws that question; mounted once in every window. */
export function MapAddedHost() {
  const map = useMapAddedAsk((s) => s.map);
  return map && <MapAddedAsk key={map.id} map={map} />;
}

function MapAddedAsk({ map }: { map: NewMap }) {
  const [isShown, setShown] = useState(true);
  const close = () => useMapAddedAsk.setState({ map: null });
  const confirm = async () => {
    const { act } = useBoard.getState();
    const done = isShown ? await act('map:setActive', { mapId: map.id }) : null;
    if (done !== undefined) close();
  };
  return (
    <Dialog open title="Map added" kind="ask-box" onClose={close}>
      <p>
        <b>{map.name}</b> is added to your maps. The other maps stay as they are; switch with the
        map's name ▾.
      </p>
      <CheckBox checked={isShown} onChange={setShown}>
        Show it now
      </CheckBox>
      <p className="hint">
        Places you draw on it with the name of a place on another map are linked to that place's
        card.
      </p>
      <DialogFoot>
        <Button onClick={close}>Not now</Button>
        <Button look="main" autoFocus onClick={() => void confirm()}>
          OK
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
