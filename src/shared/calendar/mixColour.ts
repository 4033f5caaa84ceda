/** The colour that is a share (0 to 1) of the way from one "#rrggbb" to another. */
export function mixColour(from: string, to: string, share: number): string {
  const own = channelsOf(from);
  const mixed = channelsOf(to).map((value, i) => own[i]! * (1 - share) + value * share);
  return `#${mixed.map((value) => Math.round(value).toString(16).padStart(2, '0')).join('')}`;
}

/** Red, green and blue of a "#rrggbb", each from 0 to 255. */
export function channelsOf(colour: string): number[] {
  return [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));
}
