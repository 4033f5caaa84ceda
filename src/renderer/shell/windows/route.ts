import type { ScreenKey } from '@renderer/store/screens';
import { isBuilt, screens } from '@renderer/store/screens';

/** What a window was opened for: the part of its address after "#". It stays for the window's life. */
export type Route = { window: 'main' } | { window: 'screen'; screen: ScreenKey };

export function routeOf(hash: string): Route {
  const [, name = ''] = /^#?screen\/([\w-]+)$/.exec(hash) ?? [];
  const isScreen = Object.hasOwn(screens, name) && isBuilt(name as ScreenKey);
  return isScreen ? { window: 'screen', screen: name as ScreenKey } : { window: 'main' };
}
