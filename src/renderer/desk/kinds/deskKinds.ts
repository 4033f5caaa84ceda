import { DESK_KIND_KEYS, type DeskKind, type DeskKinds } from './deskKind';

const files = import.meta.glob<DeskKind>('./*/*.window.ts', { eager: true, import: 'kind' });

/** Every kind of window, as its file `<key>/<key>.window.ts` declares it. */
export const deskKinds = Object.fromEntries(
  DESK_KIND_KEYS.map((key) => [key, files[`./${key}/${key}.window.ts`]]),
) as DeskKinds;
