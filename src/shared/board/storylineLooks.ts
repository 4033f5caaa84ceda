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
