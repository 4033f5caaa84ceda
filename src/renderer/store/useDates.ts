import type { CalendarDef } from '@shared/calendar/definition';
import { useWindow } from './useWindow';

/**
 * Draws a part anew when the campaign gets another calendar. Texts with a date, such as `formatClock`
 * gives, follow it; nothing else tells the part that shows them.
 */
export const useDates = (): CalendarDef | undefined => useWindow((s) => s.calendar?.def);
