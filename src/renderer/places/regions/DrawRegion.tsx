import { Button } from '@renderer/kit';
import { isUndo } from '@renderer/kit/isUndo';
import { counted } from '@shared/basics/counted';
import { useEffect, useState } from 'react';
import { useMapClicks, useMapKeys, useMapSheet } from '../sheet/mapPart';
import { useCamera } from '../view/useCamera';
import { NewRegionDialog } from './NewRegionDialog';
import { OutlineBar } from './OutlineBar';
import { FEWEST_CORNERS, outline, useOutline } from './outline';
import { stopOutline } from './stopOutline';

/** A region is drawn by clicks around its edge, then gets its name. */
export function DrawRegion() {
  const sheet = useMapSheet();
  const { view, setMode, pick } = sheet;
  const mapId = view.map.id;
  const camera = useCamera();
  const corners = useOutline((s) => s.corners);
  const [isNaming, setNaming] = useState(false);
  useEffect(() => {
    outline.begin({ mapId, regionId: null });
    camera.focus();
  }, [camera, mapId]);

  const canFinish = corners.length >= FEWEST_CORNERS;
  const leave = () => stopOutline(sheet);
  useMapClicks(outline.add);
  useMapKeys((event) => {
    if (event.key === 'Enter') setNaming(canFinish);
    else if (event.key === 'Escape') leave();
    else if (event.key === 'Backspace' || isUndo(event)) outline.undo();
    else return false;
    return true;
  });

  return (
    <>
      <OutlineBar
        title="Drawing a region:"
        hint={`click around its edge. ${counted(corners.length, 'point')}.`}
      >
        <Button disabled={corners.length === 0} onClick={outline.undo}>
          Undo point
        </Button>
        <Button onClick={leave}>Cancel (Esc)</Button>
        <Button look="main" disabled={!canFinish} onClick={() => setNaming(true)}>
          Finish (Enter)
        </Button>
      </OutlineBar>
      {isNaming && (
        <NewRegionDialog
          view={view}
          polygon={corners}
          // Whoever thinks better of it still has the outline.
          onClose={() => setNaming(false)}
          onCreated={(id) => {
            outline.end();
            pick(id);
            setMode('view');
          }}
        />
      )}
    </>
  );
}
