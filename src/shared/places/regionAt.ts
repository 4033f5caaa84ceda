import { edgeDistance, type Point, type Polygon, pointInPolygon, polygonArea } from './polygon';

/** How far beside a region a point may lie and still count as in it: a share of the longer side. */
export const GAP_REACH = 0.03;

type Size = readonly [width: number, height: number];

interface Area {
  index: number;
  polygon: Polygon;
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/**
 * Prepares a list of regions to be asked for many points. The answer to a point is the index of
 * its region, or -1. Of regions inside one another the smallest counts; a point in a narrow gap
 * between regions belongs to the nearest. Without the picture's size there are no gaps.
 */
export function finder(
  regions: readonly { polygon: Polygon }[],
  size: Size | null,
): (point: Point) => number {
  const areas = regions
    .map(({ polygon }, index) => ({ polygon, index, size: polygonArea(polygon) }))
    .filter(({ polygon }) => polygon.length >= 3)
    .sort((a, b) => a.size - b.size)
    .map(toArea);
  const reach = size ? GAP_REACH * Math.max(...size) : 0;

  return (point) => {
    const around = areas.find(
      (area) => isNear(point, area, 0) && pointInPolygon(point, area.polygon),
    );
    if (around) return around.index;
    return size && reach > 0 ? nearestAcrossGap(point, areas, size, reach) : -1;
  };
}

export function regionAt<Region extends { polygon: Polygon }>(
  point: Point,
  regions: readonly Region[],
  size: Size | null,
): Region | undefined {
  return regions[finder(regions, size)(point)];
}

function toArea({ polygon, index }: { polygon: Polygon; index: number }): Area {
  const area = {
    index,
    polygon,
    left: Infinity,
    top: Infinity,
    right: -Infinity,
    bottom: -Infinity,
  };
  for (const [x, y] of polygon) {
    area.left = Math.min(area.left, x);
    area.right = Math.max(area.right, x);
    area.top = Math.min(area.top, y);
    area.bottom = Math.max(area.bottom, y);
  }
  return area;
}

function isNear([x, y]: Point, area: Area, margin: number): boolean {
  return (
    x >= area.left - margin &&
    x <= area.right + margin &&
    y >= area.top - margin &&
    y <= area.bottom + margin
  );
}

/** A gap has a region on one side, and another or the picture's border close by on the other. */
function nearestAcrossGap(
  point: Point,
  areas: Area[],
  [width, height]: Size,
  reach: number,
): number {
  const [x, y] = point;
  let nearest = Infinity;
  let otherSide = Math.min(x, y, width - x, height - y);
  let index = -1;
  for (const area of areas) {
    if (!isNear(point, area, 2 * reach)) continue;
    const distance = edgeDistance(point, area.polygon);
    if (distance < nearest) {
      otherSide = Math.min(otherSide, nearest);
      nearest = distance;
      index = area.index;
    } else {
      otherSide = Math.min(otherSide, distance);
    }
  }
  return nearest <= reach && otherSide <= 2 * reach ? index : -1;
}
