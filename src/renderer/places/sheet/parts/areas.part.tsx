import { Tool, useMenu } from '@renderer/kit';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { useWindow } from '@renderer/store/useWindow';
import type { Point } from '@shared/places/polygon';
import { Layers } from 'lucide-react';
import { useMemo } from 'react';
import { RegionAreas } from '../../overlay/RegionAreas';
import { RegionLabels } from '../../overlay/RegionLabels';
import { RegionMarks } from '../../overlay/RegionMarks';
import { regionLookMenu } from '../../overlay/regionLooks';
import { useRoadChecks } from '../../travel/roadChecks';
import { useMoveOn, useTravels } from '../../travel/travels';
import { midnightsOn } from '../../travel/Way';
import { mapPart, useMapSheet } from '../mapPart';

/** The regions as areas, marks and names. The one whose shape is changed is left to that. */
export const part = mapPart({
  order: 5,
  Layer: Areas,
  Labels,
  tools: { SHOW: RegionsTool },
});

function useShown() {
  const { view, mode, pickedId } = useMapSheet();
  return { view, pickedId, hiddenId: mode === 'edit' ? pickedId : null };
}

function Areas() {
  return <RegionAreas {...useShown()} />;
}

/** While its way is drawn, that shows instead. */
function useShownMove() {
  const isDrawn = useTravels((s) => s.draft !== null);
  const move = useMoveOn('sheet');
  return isDrawn ? null : move;
}

/** Where the party's way, planned or under way, has a date on it. */
function useMidnights(): Point[] {
  const { party } = useMapSheet().view;
  const move = useShownMove();
  const minutes = useRoadChecks((s) => s.minutes);
  const now = useWindow((s) => s.info?.clockMin ?? 0);
  return useMemo(() => {
    const road = party?.road;
    if (!party || move?.group || !(move || road)) return [];
    const way = move
      ? {
          path: [[party.x, party.y] as Point, ...(move.path ?? []), move.to],
          departMin: now,
          minutes,
        }
      : { ...road!, minutes: road!.arriveMin - road!.departMin };
    return midnightsOn(way).map(({ point }) => point);
  }, [party, move, minutes, now]);
}

function Labels() {
  const { pick } = useMapSheet();
  const midnights = useMidnights();
  const shown = useShown();
  const move = useShownMove();
  // A name also makes room for the token that was put down and waits there.
  const view = useMemo(() => {
    if (!move || move.group) return shown.view;
    const [x, y] = move.to;
    return { ...shown.view, party: { x, y, locationId: shown.view.party?.locationId ?? null } };
  }, [shown.view, move]);
  return (
    <>
      <RegionMarks regions={view.regions} hiddenId={shown.hiddenId} />
      <RegionLabels
        {...shown}
        view={view}
        midnights={midnights}
        action="Who and what is there"
        onPick={({ id }) => pick(id)}
      />
    </>
  );
}

function RegionsTool() {
  const { button, menu } = useMenu('How regions look', regionLookMenu);
  const isOn = useBoardPrefs((s) => s.regionLook !== 'party');
  return (
    <>
      <Tool
        icon={Layers}
        data-on={isOn || undefined}
        title="How regions look on every map; the party’s region is always shaded"
        {...button}
      >
        Regions
      </Tool>
      {menu}
    </>
  );
}
