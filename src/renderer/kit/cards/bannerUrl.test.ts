import { BANNERS } from '@shared/board/storylineBanners';
import { expect, test } from 'vitest';
import { storylineBannerUrl } from './bannerUrl';

test('every banner has its picture', () => {
  expect(BANNERS.filter(({ key }) => !storylineBannerUrl(key))).toEqual([]);
  expect(storylineBannerUrl('none')).toBeUndefined();
});
