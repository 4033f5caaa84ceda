import { assetUrl } from '@renderer/store/assetUrl';
import { useWindow } from '@renderer/store/useWindow';
import type { PlaceOnMap } from '@shared/places/locationGuide';
import { LARGEST_SHOWN_PX } from '@shared/store/assets';
import { linePoints } from '../view/OverPicture';

interface WhereItLiesProps {
  place: PlaceOnMap;
  isPartyHere: boolean;
}

/** The piece of the map around a place, as high as there is room. Pressed, the map opens there. */
export function WhereItLies({ place, isPartyHere }: WhereItLiesProps) {
  const { map, polygon, placeId } = place;
  if (!map.width || !map.height) return null;
  return (
    <button
      type="button"
      className="where-it-lies"
      aria-label={`Map of ${map.name}: open the map`}
      title="Open the map"
      onClick={() => void useWindow.getState().showOnMap(placeId)}
    >
      <svg
        viewBox={frameAround(polygon, map.width, map.height)}
        preserveAspectRatio="xMidYMid slice"
        aria-hidden="true"
      >
        <image href={assetUrl(map.url, LARGEST_SHOWN_PX)} width={map.width} height={map.height} />
        <polygon className={isPartyHere ? 'is-party' : undefined} points={linePoints(polygon)} />
      </svg>
    </button>
  );
}

/** The frame is this many times as high as wide: whatever room it fills, it never ends before the picture. */
const HIGH = 2;
/** A town is a dot on its map: this share of the map's width is shown all the same. */
const LEAST = 0.24;
/** How much of the frame a large land may take. */
const FILLED = 0.8;

function frameAround(polygon: PlaceOnMap['polygon'], width: number, height: number): string {
  const span = (at: 0 | 1) => {
    const places = polygon.map((point) => point[at]);
    const [from, to] = [Math.min(...places), Math.max(...places)];
    return { middle: (from + to) / 2, size: (to - from) / FILLED };
  };
  const [across, down] = [span(0), span(1)];
  const wanted = Math.max(width * LEAST, across.size, down.size / HIGH);
  const w = Math.min(width, height / HIGH, wanted);
  const h = w * HIGH;
  const x = Math.min(width - w, Math.max(0, across.middle - w / 2));
  const y = Math.min(height - h, Math.max(0, down.middle - h / 2));
  return [x, y, w, h].join(' ');
}
