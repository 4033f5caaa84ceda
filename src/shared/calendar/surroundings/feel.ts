import type { WeatherKind } from '../climate';

interface Feel {
  /** The highest whole degree Celsius it counts for. */
  upTo: number;
  feel: string;
  wear: string;
}

const FREEZING = -5;
const FEELS: readonly Feel[] = [
  {
    upTo: -18,
    feel: 'bitter, dangerous cold',
    wear: 'Furs over layered wool, hood, mittens, face covered. Extreme cold: a DC 10 Constitution save each hour or a level of Exhaustion. A blanket gives Advantage on it.',
  },
  {
    upTo: FREEZING,
    feel: 'freezing',
    wear: 'Heavy cloak over wool layers, hat, gloves and good boots; keep moving and keep dry.',
  },
  { upTo: 4, feel: 'cold', wear: 'A warm cloak or coat over wool, gloves at night.' },
  { upTo: 12, feel: 'cool', wear: 'A cloak or jacket over everyday clothes.' },
  { upTo: 20, feel: 'mild', wear: 'Everyday clothes; a light cloak for the evening.' },
  { upTo: 28, feel: 'warm', wear: 'Light clothes; armour gets hot, water is welcome.' },
  {
    upTo: 37,
    feel: 'hot',
    wear: 'Loose light clothing, a hat and plenty of water; rest in the shade at midday.',
  },
  {
    upTo: Number.POSITIVE_INFINITY,
    feel: 'dangerous heat',
    wear: 'Loose pale cloth covering the skin, head covered, water above all. Extreme heat: without water, a Constitution save each hour or a level of Exhaustion (Disadvantage in Medium or Heavy armor).',
  },
];

const WEATHER_WEAR: Partial<Record<WeatherKind, string>> = {
  rain: 'Oiled cloak or hood against the rain.',
  storm: 'Oilskins, everything tied down.',
  snow: 'Waterproof boots; wet snow soaks through.',
  fog: 'Damp gets into wool: a waxed cloak helps.',
};

/** How the air feels, and what to wear in it. */
export function feelOf(degrees: number, weather: WeatherKind): { feel: string; wear: string } {
  const { feel, wear } = FEELS.find(({ upTo }) => degrees <= upTo)!;
  // In hard frost, snow is dry.
  const more = weather === 'snow' && degrees <= FREEZING ? undefined : WEATHER_WEAR[weather];
  return { feel, wear: more ? `${wear} ${more}` : wear };
}
