import { levenshtein } from '@shared/basics/levenshtein';
import { normName } from '@shared/cards/normName';
import type { CardProposal } from '@shared/notes/import/draft';
import type { EntityType } from '@shared/store/cardTypes';

/** A card that notes can be about. */
export interface KnownCard {
  id: string;
  name: string;
  type: EntityType;
}

type Duplicate = CardProposal['duplicateOf'];

/** From here on two names are taken to mean the same. */
const ALIKE = 0.8;
/** A person and a place can share a name. */
const OTHER_TYPE = 0.15;
/** One name is a part of the other: Anchor, Gilded Anchor. */
const PART_OF_IT = 0.9;
/** Computers count 0.95 − 0.15 as a hair under 0.8. */
const HAIR = 1e-9;

/** Finds the cards of a campaign that proposed ones look like. */
export class LookAlikes {
  readonly #names: PlainName[];
  /** The letters and the length of each name, side by side: most cards are ruled out by them alone. */
  readonly #letters: Int32Array;
  readonly #lengths: Int32Array;
  readonly #found = new Map<string, Duplicate>();
  readonly #byName = new Map<string, string>();

  constructor(readonly cards: readonly KnownCard[]) {
    this.#names = cards.map(({ name }) => plainName(name));
    this.#letters = Int32Array.from(this.#names, ({ letters }) => letters);
    this.#lengths = Int32Array.from(this.#names, ({ name }) => name.length);
    for (const [at, { name }] of this.#names.entries()) {
      if (name && !this.#byName.has(name)) this.#byName.set(name, cards[at]!.id);
    }
  }

  /** The first card of that name. */
  idOf(name: string): string | undefined {
    return this.#byName.get(normName(name));
  }

  /** The card that is most likely the same as the proposed one. */
  find(name: string, type: EntityType): Duplicate {
    const asked = `${type} ${name}`;
    let found = this.#found.get(asked);
    if (found === undefined) {
      found = this.#look(plainName(name), type);
      this.#found.set(asked, found);
    }
    return found;
  }

  #look(plain: PlainName, type: EntityType): Duplicate {
    let best: KnownCard | null = null;
    let highest = ALIKE - HAIR;
    for (const at of this.#near(plain)) {
      const card = this.cards[at]!;
      const less = card.type === type ? 0 : OTHER_TYPE;
      const score = likeness(plain, this.#names[at]!, highest + less) - less;
      if (score < highest || (best && score === highest)) continue;
      best = card;
      highest = score;
    }
    if (!best) return null;
    const exact = best.type === type && normName(best.name) === plain.name;
    return { id: best.id, name: best.name, type: best.type, exact };
  }

  /** The places of the cards whose names are not too unlike already by their letters. */
  #near({ letters, name }: PlainName): number[] {
    const known = this.#letters;
    const lengths = this.#lengths;
    const near: number[] = [];
    for (let at = 0; at < known.length; at++) {
      const there = known[at]!;
      const onlyHere = letters & ~there;
      const onlyThere = there & ~letters;
      if (onlyHere !== 0 && onlyThere !== 0) {
        const most = (1 - ALIKE) * Math.max(name.length, lengths[at]!) + HAIR;
        if (Math.abs(name.length - lengths[at]!) > most) continue;
        if (bits(onlyHere) > most || bits(onlyThere) > most) continue;
      }
      near.push(at);
    }
    return near;
  }
}

interface PlainName {
  name: string;
  words: string[];
  /** A bit for each letter that occurs: names without letters in common need no closer look. */
  letters: number;
}

function plainName(name: string): PlainName {
  const plain = normName(name);
  let letters = 0;
  for (let at = 0; at < plain.length; at++) letters |= 1 << (plain.charCodeAt(at) & 31);
  return { name: plain, words: plain.split(' '), letters };
}

/** How alike two names are, from 0 to 1; 0 also for those that stay under `least`: nobody needs more of them. */
function likeness(a: PlainName, b: PlainName, least: number): number {
  if (!a.name || !b.name) return 0;
  // Numbers are compared much faster than words, and settle nearly all of it.
  const onlyA = a.letters & ~b.letters;
  const onlyB = b.letters & ~a.letters;
  if (!onlyA && !onlyB && a.name === b.name) return 1;
  if ((!onlyA && isWithin(a, b)) || (!onlyB && isWithin(b, a))) return PART_OF_IT;
  const longer = Math.max(a.name.length, b.name.length);
  const most = Math.floor((1 - least) * longer + HAIR);
  if (Math.abs(a.name.length - b.name.length) > most) return 0;
  if (bits(onlyA) > most || bits(onlyB) > most) return 0;
  const distance = levenshtein(a.name, b.name, most);
  return distance > most ? 0 : 1 - distance / longer;
}

const isWithin = (a: PlainName, b: PlainName): boolean =>
  a.words.length <= b.words.length && a.words.every((word) => b.words.includes(word));

function bits(mask: number): number {
  let count = 0;
  for (let left = mask; left !== 0; left &= left - 1) count++;
  return count;
}
