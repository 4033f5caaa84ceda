const pictures = import.meta.glob<string>('../../assets/banners/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
});

/** The address of a storyline banner's picture; none for a key that has no picture. */
export function storylineBannerUrl(key: string): string | undefined {
  return pictures[`../../assets/banners/${key}.webp`];
}
