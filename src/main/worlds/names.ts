import type { Biome } from '@shared/places/places';
import { placeKey } from '@shared/places/whereabouts';

const FIRST = (
  'Ash Black Bram Cold Dun Elder Fen Gold Grey High Iron Kings Long Mist North Oak Raven Red Salt ' +
  'Silver Stone Storm Thorn West Wolf Wyrm Frost Amber Bright Copper Hollow Moon Sun Briar Cinder ' +
  'Dawn Ember Glen Hart Lark Marsh Rook Shadow Sorrow Willow Yew'
).split(' ');

const TOWN_ENDS = (
  'ford haven bridge wick stead holm mouth gate fall moor vale wood burg port crest well by ton ' +
  'barrow cross'
).split(' ');

const LAKE_ENDS = ['mere', 'water', ''];
const SEAS = ['Sea', 'Sound', 'Deep', 'Gulf'];

/** What each land may be called, and what its card says it is. */
const LANDS: Record<Biome, { names: string[]; words: string }> = {
  forest: { names: ['{}wood', 'The {} Forest', '{}weald'], words: 'Old forest' },
  jungle: { names: ['The {} Jungle', '{}tangle'], words: 'Thick jungle' },
  hills: { names: ['The {} Hills', '{} Downs', 'The {} Tors'], words: 'Rolling hills' },
  mountains: {
    names: ['The {}spire Mountains', '{}peak Range', 'The {} Teeth'],
    words: 'High mountains',
  },
  desert: { names: ['The {} Sands', '{} Waste', 'The {} Dunes'], words: 'Dry desert' },
  badlands: { names: ['The {} Barrens', '{} Badlands'], words: 'Broken badlands' },
  swamp: { names: ['{}fen Marsh', 'The {} Mire', '{} Bog'], words: 'Marsh and bog' },
  tundra: { names: ['The {} Tundra', '{} Steppe'], words: 'Cold tundra' },
  snow: { names: ['The {} Ice', '{}frost Fields'], words: 'Snow and ice' },
  grassland: {
    names: ['The {} Plains', '{}field Meadows', 'The {} Grass'],
    words: 'Open grassland',
  },
  farmland: { names: ['{} Farmlands', 'The {} Vale'], words: 'Farmland' },
  coast: { names: ['The {} Coast'], words: 'Coast' },
  water: { names: ['The {} Sea', 'Lake {}', '{}water'], words: 'Water' },
  wasteland: { names: ['The {} Waste'], words: 'Wasteland' },
};

export const landWords = (biome: Biome): string => LANDS[biome].words;

const TRIES = 40;

type Choose = (list: readonly string[]) => string;

/**
 * Gives the names of one world, each only once, and none that the campaign has. What stands in for such a
 * name is drawn from a source of its own, so that all others are what the seed always gives.
 */
export class Names {
  readonly #choose: Choose;
  readonly #chooseSpare: Choose;
  readonly #given = new Set<string>();
  readonly #taken: ReadonlySet<string>;

  /** `taken` holds names by `placeKey`. */
  constructor(random: () => number, spare: () => number, taken: ReadonlySet<string>) {
    this.#choose = chooser(random);
    this.#chooseSpare = chooser(spare);
    this.#taken = taken;
  }

  land(biome: Biome): string {
    return this.#name((choose) => {
      const pattern = choose(LANDS[biome].names);
      return pattern.replace('{}', choose(FIRST));
    });
  }

  lake(): string {
    return this.#name((choose) => `Lake ${choose(FIRST)}${choose(LAKE_ENDS)}`);
  }

  sea(): string {
    return this.#name((choose) => `The ${choose(FIRST)} ${choose(SEAS)}`);
  }

  town(): string {
    return this.#name((choose) => choose(FIRST) + choose(TOWN_ENDS));
  }

  #name(make: (choose: Choose) => string): string {
    const isGiven = (name: string) => this.#given.has(name);
    const isTaken = (name: string) => this.#taken.has(placeKey(name));
    let name = freshName(() => make(this.#choose), isGiven);
    if (isTaken(name)) {
      const isUsed = (other: string) => isGiven(other) || isTaken(other);
      name = freshName(() => make(this.#chooseSpare), isUsed);
    }
    this.#given.add(name);
    return name;
  }
}

const chooser =
  (random: () => number): Choose =>
  (list) =>
    list[Math.floor(random() * list.length)]!;

/** Once all names of a kind are used, one of them gets a number. */
function freshName(make: () => string, isUsed: (name: string) => boolean): string {
  let name = make();
  for (let tries = 1; isUsed(name) && tries < TRIES; tries++) name = make();
  if (!isUsed(name)) return name;
  const again = make();
  let number = 2;
  while (isUsed(`${again} ${number}`)) number++;
  return `${again} ${number}`;
}
