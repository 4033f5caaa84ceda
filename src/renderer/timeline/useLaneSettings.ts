import type { TimelineView } from '@shared/timeline/view';
import { useEffect, useState } from 'react';
import { type LaneSettings, ZOOM } from './laneLayout';

/** Each window keeps its own, for as long as it stays open. */
let lastSettings: LaneSettings = {
  pxPerDay: ZOOM.initial,
  headWidth: null,
  folded: new Set(),
  heights: {},
};

/** How this timeline is drawn: as it was left, with only the storyline in focus open when there is one. */
export function useLaneSettings(view: TimelineView, focusId: string | null) {
  const [settings, setSettings] = useState(() => {
    if (!focusId) return lastSettings;
    const others = idsOf(view).filter((id) => id !== focusId);
    return { ...lastSettings, folded: new Set(others) };
  });
  useEffect(() => {
    lastSettings = settings;
  }, [settings]);

  const change = (patch: Partial<LaneSettings>) => setSettings((now) => ({ ...now, ...patch }));
  const { folded } = settings;
  return {
    settings,
    change,
    setHeight: (id: string, height: number) =>
      setSettings((now) => ({ ...now, heights: { ...now.heights, [id]: height } })),
    fold: (id: string) => change({ folded: new Set([...folded, id]) }),
    unfold: (id: string) =>
      change({ folded: new Set([...folded].filter((other) => other !== id)) }),
    foldAll: () => change({ folded: new Set(idsOf(view)) }),
    unfoldAll: () => change({ folded: new Set() }),
  };
}

const idsOf = ({ storylines }: TimelineView) => storylines.map(({ storylineId }) => storylineId);
