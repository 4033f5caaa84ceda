import { campaignMemory } from '@renderer/store/campaignMemory';
import type { Generated } from '@shared/combat/generatorRequests';

export interface RecentRoll {
  /** What it was rolled on. */
  name: string;
  text: string;
  /** Milliseconds. */
  at: number;
  /** Somebody or a house that was made up: it can still be kept whole. */
  made?: Generated;
}

const MOST = 60;
const NONE: readonly RecentRoll[] = [];

/** What fell, the newest first: it is there again the next evening. */
const rolls = campaignMemory('cv.recentRolls', NONE);

export const recentRolls = rolls.get;
export const useRecentRolls = rolls.useValue;

/** Answers when it fell, which tells it apart. */
export function rememberRoll(roll: Omit<RecentRoll, 'at'>): number {
  const at = Date.now();
  rolls.set([{ ...roll, at }, ...rolls.get()].slice(0, MOST));
  return at;
}

/** A part of it was rolled again, or that was taken back. */
export const rewordRoll = (at: number, text: string): void =>
  rolls.set(rolls.get().map((roll) => (roll.at === at ? { ...roll, text } : roll)));
