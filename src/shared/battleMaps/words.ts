import {
  BATTLE_FEATURES,
  type BATTLE_MOODS,
  type BATTLE_SEASONS,
  type BATTLE_STYLES,
  BATTLE_TIMES,
  type BATTLE_WEATHERS,
  type BattleFeature,
  type BattleSetting,
  type BattleTerrain,
  type BattleTime,
  isUnderRoof,
} from './options';

/** All that a battle map is told, beside its plan and its style examples. */
export interface BattleMapWords {
  description: string;
  setting: BattleSetting;
  terrain: BattleTerrain;
  /** In squares of 5 feet. */
  cols: number;
  rows: number;
  time: BattleTime;
  weather: (typeof BATTLE_WEATHERS)[number];
  season: (typeof BATTLE_SEASONS)[number];
  mood: (typeof BATTLE_MOODS)[number];
  style: (typeof BATTLE_STYLES)[number];
  /** In the order in which they were chosen. */
  features: readonly BattleFeature[];
  extra: string;
  /** Cut open, or seen from above: where a picture is followed. */
  buildings: 'inside' | 'roofs';
}

const FROM_ABOVE =
  'Seen from directly above: orthographic, 90 degrees, no perspective and no horizon.';

/** The words for a map that is made from them. */
export function battleMapPrompt(words: BattleMapWords, withExamples: boolean): string {
  const { setting, terrain, cols, rows, style } = words;
  const description = plain(words.description);
  const features = featurePhrases(words);
  return lines([
    `A top-down battle map for a tabletop role-playing game: ${setting}${terrain === 'any' ? '' : `, ${terrain}`}.`,
    FROM_ABOVE,
    `The area is ${cols} squares wide and ${rows} squares deep, each square 5 feet (1.5 metres); walls, doors, furniture and the edges of the terrain line up with that grid of squares.`,
    lighting(words),
    `What is there: ${description || 'an area with a few obstacles to fight around.'}`,
    features && `Include: ${features}.`,
    ...moreWords(words),
    `Art style: ${style}, rich in detail, with a clear, readable floor and terrain and room to move.`,
    'No grid lines (Corvane draws them), no text, labels, letters, numbers, compass or legend, no people, creatures or tokens, no frame or border.',
    withExamples &&
      'Match the art style, colours and line work of the example maps provided, without copying their layout.',
  ]);
}

/** The words for a map that is drawn anew from a part of a larger one. */
export function followPicturePrompt(words: BattleMapWords, withExamples: boolean): string {
  const { cols, rows, style, buildings } = words;
  const description = plain(words.description);
  const features = featurePhrases(words);
  return lines([
    'Redraw the attached source picture, a small part of a larger map, as a detailed top-down battle map for a tabletop role-playing game.',
    FROM_ABOVE,
    'Follow the source closely: every road, path, river, shoreline, wall, building footprint, field edge, tree line and open space stays in the same place, with the same shape and proportions. Add, move or remove no building, road or water.',
    'The source is small-scale and blurry. Read it so: red or brown blocks are roofs, blue is water, pale grey or tan lines are roads and paths, dark green dots are trees and bushes, yellow and brown patches are fields. Paint each of them in full battle-map detail.',
    `Scale: the map is ${cols} squares wide and ${rows} squares deep, each square 5 feet (1.5 metres). A person fills one square, a door is one square wide, a cottage about 4 by 6 squares, a road 2 to 3 squares wide, the crown of a tree 2 to 4 squares across: draw buildings, roads, trees and the gaps between them at these sizes.`,
    buildings === 'roofs'
      ? 'Buildings show their roofs (tiles, thatch or slate), with doors and steps at the walls.'
      : 'Buildings have no roofs, so that their inside shows: walls, doors, windows, floor, furniture, hearth.',
    'Add fine detail that fits the source: the texture of the ground (grass tufts, dirt, mud, cobbles), single bushes, rocks and stumps, fences and hedges, crates, barrels and carts, worn paths and wheel ruts.',
    lighting(words),
    description && `Notes on the place: ${description}`,
    features && `Where the source leaves room, add: ${features}.`,
    ...moreWords(words),
    `Art style: ${style}, rich in detail, with crisp, clear edges: open ground to walk on reads clearly against walls, water and obstacles.`,
    'Leave out everything in the source that is not terrain: no text, names, labels, letters, numbers, symbols, icons, compass, scale bar, grid lines, frame, border, watermark, signature or logo. No people, creatures or tokens, and no grid lines (Corvane draws them).',
    withExamples &&
      'Match the art style, colours and line work of the example maps provided; take the layout only from the source picture.',
  ]);
}

/** On one line. */
const plain = (text: string): string => text.trim().replace(/\s+/g, ' ');

const lines = (all: (string | false)[]): string => all.filter(Boolean).join('\n');

function lighting({ time, setting, weather, season }: BattleMapWords): string {
  const light = `Lighting: ${BATTLE_TIMES[time]}.`;
  if (isUnderRoof(setting)) return light;
  return `${light} Weather: ${weather}.${season === 'any' ? '' : ` Season: ${season}.`}`;
}

const featurePhrases = ({ features }: BattleMapWords): string =>
  features.map((feature) => BATTLE_FEATURES[feature][1]).join('; ');

const moreWords = ({ extra, mood }: BattleMapWords) => [
  plain(extra) && `Also: ${plain(extra)}`,
  mood !== 'neutral' && `Mood: ${mood}.`,
];
