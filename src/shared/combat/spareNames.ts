import words from './generatorWords.json';

/** Up to that many different names for people whom nobody planned. */
export function rollNames(random: () => number, count: number): string[] {
  const names = new Set<string>();
  const pick = (of: readonly string[]) => of[Math.floor(random() * of.length)]!;
  for (let draws = 0; names.size < count && draws < count * 20; draws++) {
    names.add(`${pick(words.first)} ${pick(words.last)}`);
  }
  return [...names];
}
