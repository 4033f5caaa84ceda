import type { MoonLook } from '@shared/calendar/definition';

const MISSHAPEN_MOON_PATH =
  'M47 7C60 4 66 13 77 15 90 19 89 33 92 44 95 56 88 62 85 73 81 86 70 86 61 92 51 97 42 91 32 89 20 87 18 76 11 67 4 57 11 48 9 37 8 25 20 21 28 15 34 11 39 9 47 7z';

/** Broken off at the upper right, with the pieces a little way out. */
const SHATTERED_MOON_PATH = 'M50 8L54 20 47 27 59 35 56 46 69 50 73 61 86 71A42 42 0 1 1 50 8z';
const MOON_SHARDS = [
  { path: 'M58 9L70 13 66 26 58 22z', x: 6, y: -6 },
  { path: 'M76 32L91 42 88 56 75 48z', x: 10, y: 0 },
  { path: 'M66 30L76 34 72 44 62 38z', x: 8, y: 4 },
  { path: 'M74 14L83 24 73 27z', x: 4, y: -8 },
];

/** The outline of a moon in a picture of 100 × 100. */
export function MoonShape({ shape }: Pick<MoonLook, 'shape'>) {
  if (shape === 'misshapen') return <path d={MISSHAPEN_MOON_PATH} />;
  if (shape !== 'shattered') return <circle cx="50" cy="50" r="42" />;
  return (
    <>
      <path d={SHATTERED_MOON_PATH} />
      {MOON_SHARDS.map(({ path, x, y }) => (
        <path key={path} d={path} transform={`translate(${x} ${y})`} />
      ))}
    </>
  );
}
