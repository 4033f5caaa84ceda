import { StorylineStatus } from '@shared/store/story';

export const STORYLINE_STATUS_LABELS: Record<StorylineStatus, string> = {
  inactive: 'Not started',
  autonomous: 'Running on its own',
  player_active: 'Players active',
  concluded: 'Concluded',
};

/** The statuses to choose from. */
export const STORYLINE_STATUSES = StorylineStatus.options.map((value) => ({
  value,
  label: STORYLINE_STATUS_LABELS[value],
}));

/** New storylines take them in turn, so that they are told apart on cards, tabs and lanes. */
const STORYLINE_COLOURS = [
  '#c08a1e',
  '#2f7f86',
  '#a8476a',
  '#5c7a4a',
  '#4f6fa8',
  '#9a5a3a',
  '#7a5a9a',
  '#8a8a3a',
] as const;

/** Stands for the colour of a storyline that has none. */
export const PLAIN_STORYLINE_COLOUR = '#8a6a12';

/** The colour that the fewest of the others have; of several the first. */
export function nextStorylineColour(taken: readonly (string | null)[]): string {
  const uses = (colour: string) => taken.filter((other) => other === colour).length;
  return [...STORYLINE_COLOURS].sort((a, b) => uses(a) - uses(b))[0]!;
}

/** The order decides which one a storyline without its own gets. */
export const STORYLINE_EMBLEMS = [
  'sun',
  'moon',
  'star',
  'tower',
  'wheel',
  'sword',
  'chalice',
  'crown',
  'key',
  'eye',
] as const;
export type StorylineEmblem = (typeof STORYLINE_EMBLEMS)[number];

/** The storyline's own emblem, else one that stays the same for its id. */
export function storylineEmblem(id: string, emblem: string | null): StorylineEmblem {
  return STORYLINE_EMBLEMS.find((key) => key === emblem) ?? emblemFromId(id);
}

export function emblemFromId(id: string): StorylineEmblem {
  let hash = 0;
  for (const character of id) hash = (hash * 31 + character.charCodeAt(0)) % 2 ** 32;
  return STORYLINE_EMBLEMS[hash % STORYLINE_EMBLEMS.length]!;
}

const NUMERALS = [
  ['C', 100],
  ['XC', 90],
  ['L', 50],
  ['XL', 40],
  ['X', 10],
  ['IX', 9],
  ['V', 5],
  ['IV', 4],
  ['I', 1],
] as const;

/** "XIV" for 14; "0" where there is nothing to count. */
export function romanNumeral(n: number): string {
  let rest = n;
  let text = '';
  for (const [numeral, value] of NUMERALS) {
    for (; rest >= value; rest -= value) text += numeral;
  }
  return text || '0';
}
