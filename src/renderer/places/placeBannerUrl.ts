import { storylineBannerUrl } from '@renderer/kit/cards/bannerUrl';
import type { PlaceBanner } from '@shared/places/buildingBanner';
import type { CSSProperties } from 'react';

const pictures = import.meta.glob<string>('../assets/places/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
});

/** The address of a place's or building's painted banner. */
export const placeBannerUrl = (banner: PlaceBanner): string | undefined =>
  pictures[`../assets/places/${banner}.webp`] ?? storylineBannerUrl(banner);

/** Its picture on the sign above a sheet. A storyline's has less at its foot, so more of its top is shown. */
export function signStyle(banner: PlaceBanner | null): CSSProperties | undefined {
  const url = banner && placeBannerUrl(banner);
  if (!url) return undefined;
  const y = url === storylineBannerUrl(banner) ? '72%' : '100%';
  return { '--banner': `url("${url}")`, '--banner-y': y } as CSSProperties;
}
