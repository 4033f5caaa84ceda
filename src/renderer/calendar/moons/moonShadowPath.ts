/**
 * The lit part of a moon disc as an SVG path: down its lit edge, and back along the edge of the shadow,
 * which is half an ellipse. The moon waxes from the right.
 */
export function moonShadowPath(phase: number, cx = 50, cy = 50, r = 39): string {
  const k = Math.cos(2 * Math.PI * phase);
  const width = (Math.abs(k) * r).toFixed(2);
  const [top, bottom] = [`${cx} ${cy - r}`, `${cx} ${cy + r}`];
  const limb = phase <= 0.5 ? 1 : 0;
  // Less than half is lit: the shadow reaches over the middle.
  const shadow = k > 0 ? 1 - limb : limb;
  return `M${top}A${r} ${r} 0 0 ${limb} ${bottom}A${width} ${r} 0 0 ${shadow} ${top}z`;
}
