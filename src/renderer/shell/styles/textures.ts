const TILE_PX = 180;

/** A tile of grain in one colour (red, green and blue from 0 to 1), to lie over another colour. */
function noiseDataUrl(
  alpha: number,
  frequency: number,
  red = 0.35,
  green = 0.25,
  blue = 0.12,
): string {
  const size = `width='${TILE_PX}' height='${TILE_PX}'`;
  const colour = `0 0 0 0 ${red} 0 0 0 0 ${green} 0 0 0 0 ${blue} 0 0 0 ${alpha} 0`;
  const svg = `<svg xmlns='http://www.w3.org/2000/svg' ${size}><filter id='n' x='0' y='0' width='100%' height='100%' color-interpolation-filters='sRGB'><feTurbulence type='fractalNoise' baseFrequency='${frequency}' numOctaves='3' stitchTiles='stitch'/><feColorMatrix values='${colour}'/></filter><rect ${size} filter='url(#n)'/></svg>`;
  return `url("data:image/svg+xml,${encodeURIComponent(svg)}")`;
}

/** What lies over the colour of a paper, the top layer first. */
export const PAPER_TEXTURES: Record<string, string[]> = {
  flat: [],
  grain: [noiseDataUrl(0.22, 0.9)],
  parchment: [
    'radial-gradient(ellipse at 50% 35%, rgba(255, 250, 235, .55), transparent 60%)',
    'radial-gradient(ellipse, transparent 55%, rgba(120, 80, 30, .3))',
    noiseDataUrl(0.16, 0.9),
  ],
  aged: [noiseDataUrl(0.3, 0.035), noiseDataUrl(0.14, 0.9)],
  linen: [
    'repeating-linear-gradient(0deg, rgba(90, 60, 30, .07) 0 1px, transparent 1px 3px)',
    'repeating-linear-gradient(90deg, rgba(90, 60, 30, .07) 0 1px, transparent 1px 3px)',
  ],
  vellum: [
    'linear-gradient(160deg, rgba(255, 255, 255, .4), rgba(0, 0, 0, .06))',
    noiseDataUrl(0.08, 0.6),
  ],
  edges: [
    'radial-gradient(ellipse, transparent 62%, rgba(70, 35, 10, .45))',
    noiseDataUrl(0.12, 0.9),
  ],
};

/** What shows behind the papers: layers, the top one first, and the colour below them. */
export const GROUNDS: Record<string, string[]> = {
  flat: ['var(--ground)'],
  wood: [
    'repeating-linear-gradient(92deg, rgba(0, 0, 0, .12) 0 2px, transparent 2px 9px)',
    noiseDataUrl(0.35, 0.02, 0.2, 0.12, 0.05),
    '#24170f',
  ],
  leather: [noiseDataUrl(0.45, 0.5, 0.15, 0.08, 0.03), '#3b2416'],
  slate: [noiseDataUrl(0.3, 0.6, 0.1, 0.1, 0.1), '#23262a'],
  felt: [noiseDataUrl(0.35, 0.9, 0.05, 0.12, 0.08), '#1f3a2c'],
  oxblood: [noiseDataUrl(0.3, 0.5, 0.15, 0.03, 0.03), '#3a1512'],
};
