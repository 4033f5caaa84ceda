import { type Area, areaOf, type Box, overlap } from '@shared/places/area';
import { isSpot, keepVisibleLabels, labelName, placeLabels } from '@shared/places/mapLabels';
import type { PlaceKind, RegionView } from '@shared/places/places';
import { type Point, polygonArea } from '@shared/places/polygon';
import type { PartyPlace } from '@shared/places/travel/travel';
import { markRadius } from './markRadius';
import { buildingsTexts, occupantsTexts } from './occupants';

/** What a map says at a place. Distances are screen pixels, down from the place's point. */
interface PlaceLabel {
  region: RegionView;
  isSpot: boolean;
  point: Point;
  /** The top of its name. */
  down: number;
  /** Whether there is room for the name. */
  isShown: boolean;
  /** Who is there, as far as there is room for it. */
  occupants: string | null;
  buildings: string | null;
  /** How far above the name the buildings stand. */
  lift: number;
}

/** Where the party's token is on the map, and at which place. */
export type TokenPlace = Pick<PartyPlace, 'x' | 'y' | 'locationId'>;

export interface LabelChoice {
  occupants: boolean;
  buildings: boolean;
  /** This place and the party's always show. */
  pickedId: string | null;
  party: TokenPlace | null;
  /** Where others are: groups, and characters on their own. */
  others?: readonly Point[];
  /** Where a new day begins on the party's way: its date stands above. */
  midnights?: readonly Point[];
  /** The tokens stand on the map, and names stay clear of them. */
  hasTokens: boolean;
  /** Of the picture: no name is cut off at its sides. */
  width?: number | null;
}

/** How wide a letter is and how high the line, in pixels. */
const LAND = { letter: 7.6, h: 22 };
const SPOT = { letter: 6.9, h: 20 };
const PILL = { letter: 5.9, h: 19 };
const SIDES_W = 16;
const PILL_SIDES_W = 26;
const GAP = 3;
const TOKEN_R = 26;
/** The others' tokens, with the name below each. */
const OTHER = { w: 90, above: 18, below: 40 };
const MIDNIGHT = { w: 116, above: 48, below: 11 };
/** Letters so large leave room around a land's name: it then moves aside before it has to go. */
const ROOM_FOR_LAND = 20;

/** Whose name stays where two don't fit. */
const RANKS: Record<PlaceKind, number> = {
  city: 0,
  region: 1,
  sea: 1,
  town: 2,
  village: 3,
  dungeon: 4,
  landmark: 4,
};
const RANK_UNKNOWN = 2;

/** Where everything stands at a scale; what doesn't fit gives way. */
export function labelLayout(
  regions: readonly RegionView[],
  scale: number,
  choice: LabelChoice,
): PlaceLabel[] {
  const names = placedNames(regions, scale, choice);
  const boxes = names.map(({ box }) => box);
  const tokens = tokenAreas(scale, choice);
  // From afar there is not always a way around all of them.
  const isCovered = (box: Box) => tokens.some((token) => overlap(areaOf(box), token));
  const isFree = keepVisibleLabels(boxes, GAP);
  const shown = names.map(({ box }, at) => isFree[at]! && (box.keep || !isCovered(box)));
  const room = new Room(
    boxes.filter((_, at) => shown[at]),
    tokens,
  );
  return names.map(({ box, ...name }, at) => {
    const isShown = shown[at]!;
    const { region, lift } = name;
    const middle = box.x + box.w / 2;
    return {
      ...name,
      isShown,
      occupants:
        isShown && choice.occupants
          ? room.fit(occupantsTexts(region), middle, box.y + box.h)
          : null,
      buildings:
        isShown && choice.buildings
          ? room.fit(buildingsTexts(region), middle, box.y - lift - PILL.h)
          : null,
    };
  });
}

/** The names with their boxes on screen, those of the largest areas first. */
function placedNames(regions: readonly RegionView[], scale: number, choice: LabelChoice) {
  const items = regions
    .map((region) => ({ region, area: polygonArea(region.polygon) }))
    .sort((a, b) => b.area - a.area)
    .map(({ region }) => ({
      ...region,
      region,
      name: labelName(region.name),
      spot: isSpot(region),
    }));
  const { party, hasTokens, pickedId } = choice;
  const token = party && hasTokens ? tokenArea(party, scale) : null;
  const others = otherTokens(scale, choice);
  const covered = tokenAreas(scale, choice).map((area) => onPicture(area, scale));
  const points = placeLabels(items, 1 / scale, ROOM_FOR_LAND, undefined, covered);
  const names = items.map(({ region, name, spot }, at) => {
    const point = points[at]!;
    const { letter, h } = spot ? SPOT : LAND;
    const w = name.length * letter + SIDES_W;
    const rightmost = (choice.width ?? Infinity) * scale - w / 2;
    const x = Math.min(Math.max(point[0] * scale, w / 2), rightmost);
    const y = point[1] * scale;
    let top = spot ? y + markRadius(region) + GAP : y - h / 2;
    let above = spot ? y - markRadius(region) - GAP : top - 1;
    const area = { left: x - w / 2, top, right: x + w / 2, bottom: top + h };
    if (token && overlap(area, token)) {
      top = token.bottom;
      above = Math.min(above, token.top);
    }
    for (const other of others) {
      if (!overlap({ ...area, top, bottom: top + h }, other)) continue;
      // Whichever is nearer: below the token, or above it and the place's own mark.
      const up = Math.min(other.top, spot ? above : other.top) - h;
      top = other.bottom - top < top - up ? other.bottom : up;
      above = Math.min(above, top - 1);
    }
    const box = {
      x: x - w / 2,
      y: top,
      w,
      h,
      rank: region.kind ? RANKS[region.kind] : RANK_UNKNOWN,
      keep: region.id === pickedId || region.locationId === party?.locationId,
    };
    const held: Point = [x / scale, point[1]];
    return { region, isSpot: spot, point: held, down: top - y, lift: top - above, box };
  });
  // The picked place and the party's always show: where they would lie on each other, the larger moves up.
  const [larger, other] = names.filter(({ box }) => box.keep);
  if (larger && other && overlap(areaOf(larger.box), areaOf(other.box))) {
    const top = Math.min(other.box.y, token?.top ?? other.box.y) - larger.box.h;
    larger.down += top - larger.box.y;
    larger.box.y = top;
    larger.lift = 1;
  }
  return names;
}

function tokenArea({ x, y }: { x: number; y: number }, scale: number): Area {
  const reach = TOKEN_R + GAP;
  const [middle, level] = [x * scale, y * scale];
  return {
    left: middle - reach,
    top: level - reach,
    right: middle + reach,
    bottom: level + reach,
  };
}

function otherTokens(
  scale: number,
  { others = [], midnights = [], hasTokens }: LabelChoice,
): Area[] {
  if (!hasTokens) return [];
  const around =
    ({ w, above, below }: typeof OTHER) =>
    ([x, y]: Point): Area => ({
      left: x * scale - w / 2,
      top: y * scale - above,
      right: x * scale + w / 2,
      bottom: y * scale + below,
    });
  return [...others.map(around(OTHER)), ...midnights.map(around(MIDNIGHT))];
}

const tokenAreas = (scale: number, choice: LabelChoice): Area[] => [
  ...(choice.party && choice.hasTokens ? [tokenArea(choice.party, scale)] : []),
  ...otherTokens(scale, choice),
];

const onPicture = ({ left, top, right, bottom }: Area, scale: number): Area => ({
  left: left / scale,
  top: top / scale,
  right: right / scale,
  bottom: bottom / scale,
});

/** What is still free between the names. */
class Room {
  readonly #taken: Area[];

  constructor(names: readonly Box[], tokens: readonly Area[]) {
    this.#taken = [...names.map(areaOf), ...tokens];
  }

  /** The first of the texts that lies on nothing else as a pill around `x`; null: none does. */
  fit(texts: readonly string[], x: number, top: number): string | null {
    for (const text of texts) {
      const half = (text.length * PILL.letter + PILL_SIDES_W) / 2;
      const pill = { left: x - half, top, right: x + half, bottom: top + PILL.h };
      if (this.#taken.some((other) => overlap(pill, other))) continue;
      this.#taken.push(pill);
      return text;
    }
    return null;
  }
}
