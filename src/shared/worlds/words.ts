import { phrase } from '@shared/pictures/changePrompt';
import type { WorldClimate } from './world';

const WORLD_STYLES = {
  painted: 'a richly painted map in natural colours, with soft relief shading',
  parchment: 'a hand-inked map on aged parchment, in muted colours',
} as const;
export type WorldStyle = keyof typeof WORLD_STYLES;

interface WorldWords {
  description: string;
  climate: WorldClimate;
  style: WorldStyle;
  /** The labels of a sketch are to be written on the map. */
  writesLabels: boolean;
}

/** The words that a map of a world is drawn to. */
export const worldMapPrompt = ({ description, climate, style, writesLabels }: WorldWords): string =>
  [
    'A fantasy world map for a tabletop role-playing game, seen from directly above as in an atlas.',
    `The world: ${phrase(description) || 'a large continent with smaller islands, surrounded by sea'}.`,
    `Climate: mostly ${climate}.`,
    'Show clearly different lands: forests, mountains, hills, grassland, farmland, desert, swamp, snow where it fits, rivers and lakes, and coastlines.',
    'Mark cities, towns and villages with small simple symbols.',
    `Style: ${WORLD_STYLES[style]}.`,
    `${writesLabels ? 'No other text' : 'No text, no labels, no names'}, no legend, no compass rose, no border and no frame.`,
  ].join(' ');
