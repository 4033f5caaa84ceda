import type { BannerKey } from '@shared/board/storylineBanners';
import type { BuildingKind } from './building';
import type { Biome, PlaceKind } from './places';

/** The painted banners of buildings and places, by the names of their pictures. */
export type PaintedPlace =
  | 'alchemist'
  | 'blacksmith'
  | 'books'
  | 'coast'
  | 'magic'
  | 'mountains'
  | 'other'
  | 'region'
  | 'shop'
  | 'stables'
  | 'tavern-outside'
  | 'tavern'
  | 'temple'
  | 'town'
  | 'village';

/** A city, the sea and most lands look like those of a storyline. */
export type PlaceBanner = PaintedPlace | BannerKey;

/** What a shop's type says of its banner; the first that fits. */
const SHOP_BANNERS: readonly [words: RegExp, banner: PlaceBanner][] = [
  [/smith|armou?rer|weapon|bowyer|fletcher/i, 'blacksmith'],
  [/alchem|apothec|herbal/i, 'alchemist'],
  [/book|scribe/i, 'books'],
  [/stable/i, 'stables'],
  [/magic|curio/i, 'magic'],
];
const TEMPLE = /temple|shrine|chapel|church|abbey|monastery/i;

/** A tavern has one of two banners, the same one for good. */
export function bannerFor(
  kind: BuildingKind,
  shopType: string,
  name: string,
  id: string,
): PlaceBanner {
  switch (kind) {
    case 'shop':
      return SHOP_BANNERS.find(([words]) => words.test(shopType))?.[1] ?? 'shop';
    case 'tavern': {
      const sum = [...id].reduce((total, letter) => total + letter.charCodeAt(0), 0);
      return sum % 2 === 1 ? 'tavern-outside' : 'tavern';
    }
    case 'other':
      return TEMPLE.test(name) ? 'temple' : 'other';
  }
}

const LAND_BANNERS: Record<Biome, PlaceBanner> = {
  grassland: 'region',
  farmland: 'farms',
  forest: 'forest',
  jungle: 'forest',
  hills: 'hills',
  mountains: 'mountains',
  desert: 'desert',
  badlands: 'desert',
  swamp: 'swamp',
  tundra: 'tundra',
  snow: 'tundra',
  coast: 'coast',
  water: 'lake',
  wasteland: 'volcano',
};

/** A region shows its land. Sites such as a ruin have none. */
export function placeBanner(kind: PlaceKind | null, biome: Biome | null): PlaceBanner | null {
  if (kind === 'landmark' || kind === 'dungeon') return null;
  return kind === 'region' && biome ? LAND_BANNERS[biome] : kind;
}
