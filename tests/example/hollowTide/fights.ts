import type { CardKey } from '.';

/** Who fights where: how many of each, and what is noted of them. */
export const fights: Partial<
  Record<CardKey, [creature: CardKey, count: number, notes?: string][]>
> = {
  ambush: [
    ['ringer', 1, 'After the lamp'],
    ['hound', 5, 'Up from below'],
    ['cultist', 10, 'Hold the top'],
  ],
  lampDark: [['ringer', 1, 'Comes up the rope']],
  collectors: [['cultist', 12, 'Six at each door']],
};

export const encounterFolders: Record<string, CardKey[]> = {
  'The Ninth Bell': ['ambush', 'lampDark'],
  'A Debt to the Saltwives': ['collectors'],
};
