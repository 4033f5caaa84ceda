const CONTROLS = 'button, a[href], label, input, select, textarea, summary, [tabindex="0"]';

export type Spot = readonly [left: number, top: number];

/** Where a notice lies on no button, or on the fewest; of equals the first. */
export function clearestSpot(notice: HTMLElement, spots: readonly Spot[]): Spot {
  const { offsetWidth: width, offsetHeight: height } = notice;
  const controls = [...document.querySelectorAll(CONTROLS)]
    .filter((control) => !notice.contains(control) && control.checkVisibility())
    .map((control) => control.getBoundingClientRect())
    .filter((box) => box.height < innerHeight / 2); // a map takes keys, too
  const covered = ([x, y]: Spot) =>
    controls.filter(
      ({ left, right, top, bottom }) =>
        left < x + width && right > x && top < y + height && bottom > y,
    ).length;
  const counts = spots.map(covered);
  return spots[counts.indexOf(Math.min(...counts))]!;
}
