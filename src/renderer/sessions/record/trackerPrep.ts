import { readPref, removePref, writePref } from '@renderer/store/preferences/storage';
import { windowStore } from '@renderer/store/stores';
import { useWindow } from '@renderer/store/useWindow';

const trackerKey = (): string => `cv-tracker-prep:${useWindow.getState().info?.folder ?? ''}`;

/** The prep sheet that the session tracker of this window follows, with the campaign it is of. */
export const useTrackerPrep = windowStore<{
  followed: { key: string; number: number | null } | null;
  set: (number: number | null) => void;
}>()((set) => ({
  followed: null,
  set: (number) => {
    const key = trackerKey();
    if (number === null) removePref(key);
    else writePref(key, String(number));
    set({ followed: { key, number } });
  },
}));

// It was picked for one evening: the next log would play a sheet that is long over.
useWindow.subscribe(({ info }, { info: before }) => {
  const hasEnded = before?.recording && info && !info.recording;
  if (hasEnded && info.folder === before.folder) useTrackerPrep.getState().set(null);
});

/** The number of that sheet, as it was followed last on this computer; `null` when there is none. */
export function trackerPrep(): number | null {
  const { followed } = useTrackerPrep.getState();
  const key = trackerKey();
  if (followed?.key === key && followed.number !== null) return followed.number;
  const stored = Number(readPref(key));
  return Number.isInteger(stored) && stored > 0 ? stored : null;
}

export function useFollowedPrep(): number | null {
  useTrackerPrep((s) => s.followed);
  return trackerPrep();
}
