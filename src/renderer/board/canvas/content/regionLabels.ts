import { findById } from '@shared/basics/findById';
import { Kept } from '@shared/basics/kept';
import type { EntityView } from '@shared/cards/cards';
import { isSpot, labelName, placeLabels, stackBoxes } from '@shared/places/mapLabels';
import type { MapScreenView } from '@shared/places/mapScreen';
import { polygonArea } from '@shared/places/polygon';
import type { Box } from '../boxes';
import type { BoardInputs } from './boardInputs';
import { mapOfPicture, type PictureItem, picturesOf } from './mapPictures';

/** The name of a place on a map picture. It stands for the place's card. */
export interface RegionLabel {
  id: string;
  place: EntityView;
  occupants: string[];
  spot: boolean;
  box: Box;
}

const LETTER_W = 10.5;
const SIDES_W = 44;
const LABEL_H = 44;
/** The letters on screen, at full size. */
const AREA_SIZE = 24;
const SPOT_SIZE = 19;
const BELOW_SPOT = 12;
/** The row of who is there, below the name. */
const OCCUPANTS_H = 22;

export function regionLabels(inputs: BoardInputs): RegionLabel[] {
  const { view, prefs, maps, mapViews } = inputs;
  if (!prefs.pictures) return [];
  return picturesOf(view).flatMap((picture) => {
    const map = mapOfPicture(picture.content, maps);
    const mapView = map && mapViews.get(map.id);
    if (!mapView || picture.hidden) return [];
    const parts = [mapView, view.entities, prefs.showHidden];
    return kept.of(picture, parts, () => labelsOn(picture, mapView, inputs));
  });
}
const kept = new Kept<PictureItem, RegionLabel[]>();

function labelsOn(
  picture: PictureItem,
  mapView: MapScreenView,
  inputs: BoardInputs,
): RegionLabel[] {
  const { map } = mapView;
  if (!picture.w || !map.width) return [];
  const scale = picture.w / map.width;
  const regions = mapView.regions.toSorted(
    (a, b) => polygonArea(b.polygon) - polygonArea(a.polygon),
  );
  const points = placeLabels(
    regions.map((region) => ({ ...region, name: labelName(region.name), spot: isSpot(region) })),
    1 / scale,
    AREA_SIZE,
    SPOT_SIZE,
  );
  const labels = regions.flatMap((region, at): RegionLabel[] => {
    const place = findById(inputs.view.entities, region.locationId);
    if (!place || (place.hidden && !inputs.prefs.showHidden)) return [];
    const [x, y] = points[at]!;
    const spot = isSpot(region);
    const w = labelName(region.name).length * LETTER_W + SIDES_W;
    const top = picture.y + y * scale + (spot ? BELOW_SPOT : -LABEL_H / 2);
    const box = { x: picture.x + x * scale - w / 2, y: top, w, h: LABEL_H };
    const id = `region:${picture.id}:${region.id}`;
    return [{ id, place, occupants: region.occupants, spot, box }];
  });
  const tops = stackBoxes(
    labels.map(({ box, occupants }) =>
      occupants.length > 0 ? { ...box, h: box.h + OCCUPANTS_H } : box,
    ),
  );
  return labels.map((label, at) => ({ ...label, box: { ...label.box, y: tops[at]! } }));
}
