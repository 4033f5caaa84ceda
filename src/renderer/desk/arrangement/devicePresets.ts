import type { Size } from '../geometry/rect';
import { DESK_KIND_KEYS, type DeskKindKey } from '../kinds/deskKind';
import { DEFAULT_WINDOWS, windowAt } from './defaultDesk';
import type { DeskWindow } from './deskWindow';

type Place = [x: number, y: number, w: number, h: number];

interface Preset {
  /** Whether the desk is divided into pages. */
  swipe: boolean;
  shown: Partial<Record<DeskKindKey, Place>>;
  /** What there is no room for beside them: it lies on the second page. */
  next?: Partial<Record<DeskKindKey, Place>>;
  /** Where a window that is hidden here comes up, unless it comes up in the middle. */
  hidden: Partial<Record<DeskKindKey, Place>>;
}

const IN_THE_MIDDLE: Place = [0.3, 0.2, 0.3, 0.45];
const WIDE_IN_THE_MIDDLE: Place = [0.3, 0.2, 0.7, 0.45];

const DEVICE_PRESETS = {
  laptop: {
    swipe: false,
    shown: {
      hour: [0, 0, 0.152, 0.2895],
      moon: [0.152, 0, 0.12, 0.2895],
      calendar: [0.272, 0, 0.2, 0.2895],
      party: [0.472, 0, 0.3011, 0.2895],
      session: [0.7731, 0, 0.2269, 0.4686],
      rules: [0, 0.2895, 0.1933, 0.7105],
      map: [0.1933, 0.2895, 0.5798, 0.7105],
      card: [0.7731, 0.4686, 0.2269, 0.5314],
    },
    hidden: { surroundings: [0.5223, 0, 0.2508, 0.2895] },
  },
  tablet: {
    swipe: true,
    shown: {
      hour: [0, 0, 0.2176, 0.2819],
      party: [0.2176, 0, 0.3565, 0.2819],
      session: [0.5741, 0, 0.4259, 0.4853],
      map: [0, 0.2819, 0.5741, 0.7181],
      card: [0.5741, 0.4853, 0.4259, 0.5147],
    },
    next: {
      rules: [0, 0, 0.4259, 1],
      surroundings: [0.4259, 0, 0.5741, 0.5],
      calendar: [0.4259, 0.5, 0.3565, 0.5],
      moon: [0.7824, 0.5, 0.2176, 0.5],
    },
    hidden: {},
  },
  'tablet-tall': {
    swipe: true,
    shown: {
      hour: [0, 0, 0.5043, 0.2083],
      party: [0.5043, 0, 0.4957, 0.2083],
      map: [0, 0.2083, 1, 0.4818],
      card: [0, 0.6901, 1, 0.3099],
    },
    next: {
      session: [0, 0, 1, 0.4],
      rules: [0, 0.4, 1, 0.6],
    },
    hidden: {
      moon: [0.1091, 0, 0.48, 0.2384],
      calendar: [0.1172, 0, 0.4178, 0.2384],
    },
  },
  phone: {
    swipe: true,
    shown: {
      hour: [0, 0, 1, 0.2686],
      map: [0, 0.2686, 1, 0.4421],
      card: [0, 0.7107, 1, 0.2893],
    },
    next: {
      party: [0, 0, 1, 0.4],
      rules: [0, 0.4, 1, 0.6],
    },
    hidden: {
      notes: [0.3, 0.2, 0.6176, 0.45],
      moon: [0.1619, 0, 0.7862, 0.2975],
      calendar: [0.3238, 0, 0.6762, 0.2975],
      session: [0.0914, 0.2975, 0.9086, 0.3758],
      surroundings: [0, 0.2, 1, 0.45],
      storylines: WIDE_IN_THE_MIDDLE,
      chest: WIDE_IN_THE_MIDDLE,
      encounters: WIDE_IN_THE_MIDDLE,
      spells: WIDE_IN_THE_MIDDLE,
      conditions: WIDE_IN_THE_MIDDLE,
      items: WIDE_IN_THE_MIDDLE,
    },
  },
} satisfies Record<string, Preset>;

/** Kinds that no preset places: they come with "Add window" alone. */
const LATER: DeskKindKey[] = ['timer', 'generators', 'other'];

function presetOf({ w, h }: Size): Preset | undefined {
  if (h > w) return DEVICE_PRESETS[h / w >= 1.6 || w < 450 ? 'phone' : 'tablet-tall'];
  if (w < 1150) return DEVICE_PRESETS.tablet;
  return w < 1600 ? DEVICE_PRESETS.laptop : undefined;
}

/** The desk for a screen of that size; none where there is room to lay it out by measure. */
export function devicePreset(size: Size): { wins: DeskWindow[]; swipe: boolean } | undefined {
  const preset = presetOf(size);
  if (!preset) return;
  const first = DEFAULT_WINDOWS.map(({ kind }) => kind);
  const others = DESK_KIND_KEYS.filter((kind) => !first.includes(kind) && !LATER.includes(kind));
  const wins = [...first, ...others].map((kind) => {
    const place = preset.shown[kind];
    if (place) return windowAt(kind, place);
    const next = preset.next?.[kind];
    if (next) return { ...windowAt(kind, next), deskPage: 1 };
    return { ...windowAt(kind, preset.hidden[kind] ?? IN_THE_MIDDLE), hidden: true };
  });
  return { wins, swipe: preset.swipe };
}
