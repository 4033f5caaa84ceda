/**
 * How many letters have to be put in, taken out or changed to make one text of the other. It stops
 * counting where it is sure to be more than `most`.
 */
export function levenshtein(a: string, b: string, most = Number.POSITIVE_INFINITY): number {
  let row = Array.from({ length: b.length + 1 }, (_, at) => at);
  for (let i = 1; i <= a.length; i++) {
    const next = [i];
    let least = i;
    for (let j = 1; j <= b.length; j++) {
      const changed = row[j - 1]! + (a[i - 1] === b[j - 1] ? 0 : 1);
      const steps = Math.min(changed, row[j]! + 1, next[j - 1]! + 1);
      next.push(steps);
      if (steps < least) least = steps;
    }
    if (least > most) return most + 1;
    row = next;
  }
  return row[b.length]!;
}
