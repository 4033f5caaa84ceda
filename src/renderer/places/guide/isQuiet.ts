import type { LocationGuide } from '@shared/places/locationGuide';

const FEW_LINES = 4;

/** Whether a place offers so little that its picture and its own texts have the page for themselves. */
export const isQuiet = ({ places, people, rumours }: LocationGuide): boolean =>
  places.length + people.length / 2 + rumours.length < FEW_LINES;
