import { SCREEN_KEYS, type Screen, type ScreenKey } from '@renderer/store/screens';

const files = import.meta.glob<Screen>('../*/*.screen.ts', { eager: true, import: 'screen' });

/** Every screen, as its file `<key>.screen.ts` declares it. */
export const declaredScreens = Object.fromEntries(
  SCREEN_KEYS.map((key) => [key, declarationOf(key)]),
) as Record<ScreenKey, Screen>;

function declarationOf(key: ScreenKey): Screen {
  const path = Object.keys(files).find((file) => file.endsWith(`/${key}.screen.ts`));
  if (!path) throw new Error(`The screen "${key}" has no file ${key}.screen.ts`);
  return files[path]!;
}
