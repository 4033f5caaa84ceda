import { say, useWindow } from '@renderer/store/useWindow';
import type { MapSheetState } from '../sheet/mapPart';
import { outline, useOutline } from './outline';

/** Ends the drawing or reshaping of a region. Whoever did that by mistake can go on. */
export function stopOutline({ setMode, pick }: Pick<MapSheetState, 'setMode' | 'pick'>): void {
  const left = useOutline.getState();
  const regionId = left.of?.regionId ?? null;
  const { screen } = useWindow.getState();
  outline.end();
  setMode('view');
  // One corner of a new region is soon put there again.
  if (left.past.length < (regionId ? 1 : 2)) return;
  const goOn = () => {
    useOutline.setState({ ...left, held: null });
    if (regionId) pick(regionId);
    setMode(regionId ? 'edit' : 'draw');
    // A map that has been left meanwhile takes up by itself what is unfinished.
    const { screen: shown, goTo } = useWindow.getState();
    if (shown !== screen) void goTo(screen);
  };
  const text = regionId ? 'The new shape was not saved' : 'Stopped drawing the region';
  say(text, false, { label: 'Go on', run: goOn });
}

/** The region that was reshaped is gone meanwhile: its new outline can still become one. */
export function outlineWithoutRegion({ setMode }: Pick<MapSheetState, 'setMode'>): void {
  const left = useOutline.getState();
  outline.end();
  setMode('view');
  if (!left.of || left.past.length === 0) return;
  const of = { ...left.of, regionId: null };
  const drawAnew = () => {
    useOutline.setState({ ...left, of, held: null, isAdding: false, picked: [] });
    setMode('draw');
  };
  const text = 'The region was removed while you changed its shape';
  say(text, true, { label: 'Draw it anew', run: drawAnew });
}
