type Rgb = [number, number, number];

function rgb(hex: string): Rgb {
  return [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16)) as Rgb;
}

/** A colour that lets through what lies under it; `alpha` 0 to 1. */
export function clear(hex: string, alpha: number): string {
  return `rgba(${rgb(hex).join()},${alpha})`;
}

/** Between two colours; `part` 0 is the first. */
export function mix(from: string, to: string, part: number): string {
  const [a, b] = [rgb(from), rgb(to)];
  return `#${a
    .map((value, at) => Math.round(value + (b[at]! - value) * part))
    .map((value) => value.toString(16).padStart(2, '0'))
    .join('')}`;
}
