/** Takes whole numbers from 1 on; any other text leaves a field as it was. */
export const wholeUpTo = (most: number) => (typed: string) => {
  const number = Number(typed);
  return Number.isInteger(number) && number >= 1 && number <= most ? String(number) : null;
};
