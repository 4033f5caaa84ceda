import type { BlockEntry } from './creatureLines';
import type { BookLine } from './lines';

/** "uses one of the following breath weapons.", "two of the following eye rays at random, …:" */
const ANNOUNCED =
  /\b(?:(?:one|two|three|four|each|any|either|all|\d+) of the following\b[^.:]*[.:]|(?:following|below)\b[^.:]*:)$/i;
/** Spells stand in a list of their own, without names of that kind. */
const OF_SPELLS = /\bspells?\b[^.]*$/i;

export function announcesList(texts: readonly string[]): boolean {
  const end = texts
    .slice(-6)
    .join(' ')
    .replace(/(?<=\p{Ll})- (?=\p{Ll})/gu, '') // "one of the fol- lowing"
    .trim()
    .slice(-300);
  return ANNOUNCED.test(end) && !OF_SPELLS.test(end);
}

/** A part of a list stands so much closer to the line before it than an action does, in tenths of a line. */
const CLOSER = 2;

/**
 * "Breath Weapons. The dragon uses one of the following breath weapons. Fire Breath. … Sleep Breath. …" is one action:
 * the parts of a list look like actions, but belong to the one that announces them.
 */
export class Lists {
  /** How far below the text before it the last action stands. */
  #gap = 0;
  /** The last word in the name of the first part. */
  #kind = '';

  begin({ gap }: BookLine): void {
    this.#gap = gap;
  }

  owns(list: BlockEntry, { name }: { name: string }, { gap }: BookLine): boolean {
    const kind = /^\d/.test(name) ? 'number' : lastWord(name);
    const isFirst = !list.parts && (kind === 'number' || announcesList(list.texts));
    const isCloser = gap > 0 && gap <= this.#gap - CLOSER;
    const isNext = list.parts && (kind === this.#kind || (this.#kind !== 'number' && isCloser));
    if (!isFirst && !isNext) return false;
    if (isFirst) this.#kind = kind;
    list.parts = (list.parts ?? 0) + 1;
    return true;
  }
}

const lastWord = (name: string): string =>
  name
    .replace(/\s*\(.*$/, '')
    .toLowerCase()
    .split(' ')
    .at(-1)!;
