import { useBoard } from '@renderer/store/useBoard';
import { dayOfMinutes } from '@shared/calendar/clock';

/** The campaign day it is now. */
export const useToday = (): number => useBoard((s) => dayOfMinutes(s.info?.clockMin ?? 0));
