import { BUILDING_KINDS, SHOP_TYPES } from '@shared/places/building';
import { bannerFor, placeBanner } from '@shared/places/buildingBanner';
import { BIOMES, PlaceKind } from '@shared/places/places';
import { expect, test } from 'vitest';
import { placeBannerUrl } from './placeBannerUrl';

test('every building, and every place that has a banner, has its picture', () => {
  const buildings = BUILDING_KINDS.flatMap((kind) =>
    ['', ...SHOP_TYPES].flatMap((type) =>
      ['a', 'b', 'Temple'].map((name) => bannerFor(kind, type, name, name)),
    ),
  );
  const places = PlaceKind.options.flatMap((kind) =>
    [null, ...BIOMES].flatMap((biome) => placeBanner(kind, biome) ?? []),
  );
  const banners = [...new Set([...buildings, ...places])];
  expect(banners).toHaveLength(25);
  expect(banners.filter((banner) => !placeBannerUrl(banner))).toEqual([]);
});
