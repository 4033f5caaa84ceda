import { keepIfEqual } from '@renderer/store/keepIfEqual';
import { useAnswer } from '@renderer/store/useAnswer';
import { query, useWindow } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { MapInfo } from '@shared/places/maps';
import { useEffect } from 'react';
import { lastMapViews } from '../lastMapViews';
import { useCanvas, useCanvasStore } from '../useCanvas';
import { mapOfPicture, picturesOf } from './mapPictures';

const NO_MAPS: readonly MapInfo[] = [];

/** The campaign's maps, and what is on those that lie on this board. */
export function useMapViews() {
  const canvas = useCanvasStore();
  const view = useWindow((s) => s.view!);
  const maps = useAnswer('desk:view')?.maps ?? NO_MAPS;
  const mapViews = useCanvas((s) => s.mapViews);

  useEffect(() => {
    let isNewest = true;
    const ids = picturesOf(view).flatMap(({ content }) => mapOfPicture(content, maps)?.id ?? []);
    void loadMaps([...new Set(ids)], canvas.getState().mapViews).then((loaded) => {
      if (!isNewest) return;
      canvas.setState({ maps, mapViews: loaded });
      if (loaded.size > 0) lastMapViews.views = loaded;
    });
    return () => {
      isNewest = false;
    };
  }, [canvas, view, maps]);

  return { maps, mapViews };
}

/** A map that can't be loaded stays as it was. */
async function loadMaps(
  ids: readonly string[],
  before: ReadonlyMap<string, MapScreenView>,
): Promise<ReadonlyMap<string, MapScreenView>> {
  const answers = await Promise.all(ids.map((mapId) => query('mapscreen:view', { mapId })));
  const loaded = new Map<string, MapScreenView>();
  for (const [at, id] of ids.entries()) {
    const answer = answers[at];
    const mapView = answer ? keepIfEqual(before.get(id), answer) : before.get(id);
    if (mapView) loaded.set(id, mapView);
  }
  const isSame =
    loaded.size === before.size && ids.every((id) => loaded.get(id) === before.get(id));
  return isSame ? before : loaded;
}
