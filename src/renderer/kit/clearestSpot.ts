const CONTROLS = 'button, a[href], label, input, select, textarea, summary, [tabindex="0"]';

/** The step to take, and whatever is being written in: it would have to be very crowded elsewhere. */
const NEXT = '.primary, .next, :focus';
const NEXT_WEIGHS = 20;

export type Spot = readonly [left: number, top: number];

/** Where a notice lies on no button, or on the fewest and not on the next one; of equals the first. */
export function clearestSpot(notice: HTMLElement, spots: readonly Spot[]): Spot {
  const { offsetWidth: width, offsetHeight: height } = notice;
  const controls = [...document.querySelectorAll(CONTROLS)]
    .filter((control) => !notice.contains(control) && control.checkVisibility())
    .map((control) => ({
      box: control.getBoundingClientRect(),
      weight: control.matches(NEXT) ? NEXT_WEIGHS : 1,
    }))
    .filter(({ box }) => box.height < innerHeight / 2); // a map takes keys, too
  const covered = ([x, y]: Spot) =>
    controls
      .filter(
        ({ box: { left, right, top, bottom } }) =>
          left < x + width && right > x && top < y + height && bottom > y,
      )
      .reduce((sum, { weight }) => sum + weight, 0);
  const weights = spots.map(covered);
  return spots[weights.indexOf(Math.min(...weights))]!;
}
