import { romanNumeral } from '@shared/board/storylineLooks';
import { dayOfMinutes, formatDayName, timeText } from '@shared/calendar/clock';

export const actName = (number: number): string => `Act ${romanNumeral(number)}`;

/** A moment as clock texts write it. It may lie before Day 1: some acts kept their date as it moved. */
export const momentText = (minutes: number): string =>
  `${formatDayName(dayOfMinutes(minutes))} · ${timeText(minutes)}`;
