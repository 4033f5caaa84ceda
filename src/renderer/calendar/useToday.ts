import { useWindow } from '@renderer/store/useWindow';
import { dayOfMinutes } from '@shared/calendar/clock';

/** The campaign day it is now. */
export const useToday = (): number => useWindow((s) => dayOfMinutes(s.info?.clockMin ?? 0));
