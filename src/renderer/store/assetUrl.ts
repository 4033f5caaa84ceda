import { ASSET_URL_PREFIX } from '@shared/store/assets';

/** Whole, as styles may use it too: a relative address in them is read from where they lie. */
const servedAt = () => {
  const { pathname } = location;
  return `${pathname.slice(0, pathname.lastIndexOf('/') + 1)}cv-asset/campaign/`;
};

/**
 * Where a window loads a campaign file from. It is named by its path under the campaign's assets, or
 * by the address that the core gives it. With `width`, a picture comes as a copy at most that wide.
 */
export function assetUrl(file: string, width?: number): string {
  const path = file.replace(ASSET_URL_PREFIX, '').split('/').map(encodeURIComponent).join('/');
  return servedAt() + path + (width ? `?w=${width}` : '');
}

/** Where a window loads what the core names by an address of its own: "cv-asset://encounter/…". */
export const servedUrl = (address: string, width?: number): string =>
  new URL(address.replace('cv-asset://', 'cv-asset/'), location.href).pathname +
  (width ? `?w=${width}` : '');

/** The core's address of the campaign file that a picture shows; null for any other picture. */
export function assetShownBy({ src }: HTMLImageElement): string | null {
  const { pathname } = new URL(src, location.href);
  if (!pathname.startsWith(servedAt())) return null;
  return ASSET_URL_PREFIX + decodeURIComponent(pathname.slice(servedAt().length));
}
