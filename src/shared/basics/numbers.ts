/** The first whole number in a text, with its minus sign: 45 in "45 (6d8 + 18)". */
export function leadingNumber(text: string): number | null {
  const found = /-?\d+/.exec(text);
  return found ? Number(found[0]) : null;
}

/** The number that a typed text begins with: 1.5 in "1,5 km", 1500 in "1,500"; null without one. */
export function typedDecimal(text: string): number | null {
  const [digits] = /^[\d.,]*\d[\d.,]*/.exec(text.trim()) ?? [];
  if (!digits) return null;
  const isInThousands = /^[1-9]\d{0,2}(,\d{3})+(\.\d+)?$/.test(digits);
  const number = Number(isInThousands ? digits.replaceAll(',', '') : digits.replace(',', '.'));
  return Number.isNaN(number) ? null : number;
}

/** "+3", "+0", "-2" */
export function formatModifier(modifier: number): string {
  return modifier < 0 ? String(modifier) : `+${modifier}`;
}

/** To one decimal, halves up. */
export function round1(value: number): number {
  return Math.round(value * 10) / 10;
}

/** A stored value as a whole number within bounds; 0 when it is no number. */
export function wholeWithin(value: unknown, min: number, max: number): number {
  const number = Math.round(Number(value));
  return Math.min(max, Math.max(min, Number.isNaN(number) ? 0 : number));
}
