import { Button, isDialogOpen, isTypingTarget, type MenuItem, useOnce } from '@renderer/kit';
import { isUndo } from '@renderer/kit/isUndo';
import { act } from '@renderer/store/useWindow';
import type { Point } from '@shared/places/polygon';
import { useEffect } from 'react';
import { useMapClicks, useMapKeys, useMapSheet } from '../sheet/mapPart';
import { useCamera } from '../view/useCamera';
import { OutlineBar } from './OutlineBar';
import { FEWEST_CORNERS, outline, useOutline } from './outline';
import { outlineWithoutRegion, stopOutline } from './stopOutline';

const TOO_FEW = `A region needs at least ${FEWEST_CORNERS} corners`;

/** Changes the outline of the chosen region. */
export function EditShape() {
  const sheet = useMapSheet();
  const { view, pickedId, setMode, pointer } = sheet;
  const region = view.regions.find(({ id }) => id === pickedId);
  const camera = useCamera();
  const { corners, picked, isAdding } = useOutline();

  // biome-ignore lint/correctness/useExhaustiveDependencies: it begins with the outline as it is now
  useEffect(() => {
    if (region) outline.begin({ mapId: view.map.id, regionId: region.id }, region.polygon);
    camera.focus();
  }, [camera]);
  // Another window may have removed it.
  useEffect(() => {
    if (!region) outlineWithoutRegion({ setMode });
  }, [region, setMode]);

  useMapClicks((point) => {
    if (isAdding) outline.insert(point);
  });
  useMapKeys((event) => {
    if (!isUndo(event)) return false;
    outline.undo();
    return true;
  });
  useEffect(() => {
    const onKey = (event: KeyboardEvent) => {
      const { key, ctrlKey, metaKey, altKey } = event;
      if (event.defaultPrevented || isTypingTarget(event) || isDialogOpen()) return;
      if (ctrlKey || metaKey || altKey) return;
      const { at } = pointer.getState();
      if ((key === 'Delete' || key === 'Backspace') && picked.length > 0) outline.remove();
      else if (key.toLowerCase() !== 'a') return;
      else if (at) outline.insert(at);
      else outline.setAdding(true);
      event.preventDefault();
    };
    document.addEventListener('keydown', onKey);
    return () => document.removeEventListener('keydown', onKey);
  }, [picked, pointer]);

  const [save, isSaving] = useOnce(async () => {
    const edit = { id: region!.id, patch: { polygon: corners } };
    const saved = await act('region:update', edit);
    // What was refused stays here to be saved again.
    if (saved === undefined) return;
    outline.end();
    setMode('view');
  });
  if (!region) return null;

  const isTooFew = corners.length - picked.length < FEWEST_CORNERS;
  const whyNot = isTooFew ? TOO_FEW : 'Key Delete';
  return (
    <OutlineBar
      title={`Editing ${region.name}:`}
      hint={
        isAdding
          ? 'click the map where the new point goes.'
          : 'drag the corners; Shift+click picks several, Delete removes them, A adds a point at the pointer.'
      }
    >
      <Button
        pressed={isAdding}
        title="Adds a point (key A: where the pointer is)"
        onClick={() => outline.setAdding(!isAdding)}
      >
        {isAdding ? (
          'Stop adding'
        ) : (
          <span>
            <u>A</u>dd point
          </span>
        )}
      </Button>
      <Button
        disabled={picked.length === 0 || isTooFew}
        title={picked.length === 0 ? 'Click a corner first (Shift+click for several)' : whyNot}
        onClick={() => outline.remove()}
      >
        {picked.length > 1 ? `Delete ${picked.length} points` : 'Delete point'}
      </Button>
      <span className="gap" />
      <Button onClick={() => stopOutline(sheet)}>Cancel</Button>
      <Button look="main" disabled={isSaving} onClick={() => void save()}>
        Save shape
      </Button>
    </OutlineBar>
  );
}

/** What a right-click offers while a shape is edited. */
export function shapeMenu(point: Point, on: Element): MenuItem[] {
  const corner = on.closest<HTMLElement>('.map-corner');
  if (!corner) return [{ label: 'Add a point here', onClick: () => outline.insert(point) }];
  const at = Number(corner.dataset.at);
  const isTooFew = useOutline.getState().corners.length <= FEWEST_CORNERS;
  outline.pick(at);
  return [
    { label: 'Add a point after this one', onClick: () => outline.insertAfter(at) },
    {
      label: 'Delete this point',
      danger: true,
      disabled: isTooFew,
      hint: isTooFew ? TOO_FEW : undefined,
      onClick: () => outline.remove([at]),
    },
  ];
}
