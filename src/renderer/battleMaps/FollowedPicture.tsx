import { Button, ShortField } from '@renderer/kit';
import { escapePutsBack } from '@renderer/kit/escapePutsBack';
import { useUnits } from '@renderer/store/useWindow';
import { distanceText, squaresText, type Units } from '@shared/basics/units';
import {
  type Crop,
  FULL_FRAME,
  gridCrop,
  rowsOf,
  squaresAtScale,
} from '@shared/battleMaps/followed';
import { clampSquares } from '@shared/battleMaps/options';
import type { MapSquares } from '@shared/pictures/drawn';
import type { Follow } from '@shared/places/follow';
import { GRID_MAX, GRID_MIN } from '@shared/places/maps';
import { type CSSProperties, type PointerEvent, useState } from 'react';
import { type Followed, useFollowed } from './CutOut';

interface FollowedPictureProps {
  follow: Follow;
  size: MapSquares;
  onChange: (follow: Follow) => unknown;
}

/** The picture that a battle map is drawn after: a box is dragged round the part to use. */
export function FollowedPicture(props: FollowedPictureProps) {
  const followed = useFollowed(props.follow);
  if (followed === undefined) return <section className="drawing on-table" />;
  if (followed) return <Boxed key={followed.url} followed={followed} {...props} />;
  return (
    <section className="drawing on-table">
      <div className="table-spot">
        <p className="map-gone" role="alert">
          That map is no longer in the campaign. Choose another picture.
        </p>
      </div>
    </section>
  );
}

const KM_PER_SQUARE = 0.0015;
const LEAST_BOX = 0.01;
/** A smaller part can't be cut out. */
const LEAST_PART = 0.001;

function Boxed({
  followed,
  follow,
  size,
  onChange,
}: FollowedPictureProps & { followed: Followed }) {
  const units = useUnits();
  const { name, url, map } = followed;
  const [loaded, setLoaded] = useState<{ width: number; height: number }>();
  const picture = {
    width: map?.width ?? loaded?.width ?? null,
    height: map?.height ?? loaded?.height ?? null,
    widthKm: map?.widthKm ?? null,
  };
  const { crop } = follow;
  const take = (crop: Crop, cols = size.cols) =>
    onChange({ ...follow, crop, cols: clampSquares(cols), rows: rowsOf(cols, crop, picture) });
  const { box, handlers } = useBox(crop, take);
  const atScale = squaresAtScale(crop, picture);
  const largest = atScale && gridCrop(crop, atScale);
  const canTake = largest && Math.min(largest.crop.w, largest.crop.h) >= LEAST_PART;
  const sizeField = (label: string, value: number, colsFor: (typed: number) => number) => (
    <ShortField
      className="input"
      label={label}
      title={`${GRID_MIN} to ${GRID_MAX}`}
      inputMode="numeric"
      maxLength={3}
      value={String(value)}
      accept={(typed) => (Number(typed) > 0 ? String(clampSquares(Number(typed))) : null)}
      onCommit={(typed) => take(crop, colsFor(Number(typed)))}
    />
  );
  const about =
    atScale && `${partText(atScale, units)} (${atScale.cols} × ${atScale.rows} squares)`;
  return (
    <section className="drawing on-table" aria-label="Picture to follow">
      <div className="table-spot">
        <div className="paper-room">
          <div
            className="squared"
            style={
              {
                '--ratio': picture.width && picture.height ? picture.width / picture.height : 1.5,
              } as CSSProperties
            }
            {...handlers}
          >
            <img
              src={url}
              alt={`${name}: drag a box round the part to use`}
              draggable={false}
              onLoad={({ currentTarget }) =>
                setLoaded({
                  width: currentTarget.naturalWidth,
                  height: currentTarget.naturalHeight,
                })
              }
            />
            <i
              className="part-box"
              style={{
                left: `${box.x * 100}%`,
                top: `${box.y * 100}%`,
                width: `${box.w * 100}%`,
                height: `${box.h * 100}%`,
              }}
            />
          </div>
        </div>
        <div className="under">
          {sizeField('Squares across', size.cols, (typed) => typed)}×
          {sizeField('Squares deep', size.rows, (typed) => (typed * size.cols) / size.rows)}
          <b>squares</b>
          {squaresText(size.cols, units)} × {squaresText(size.rows, units)}
          <span className="bar-sep" />
          <Button look="bar" onClick={() => void take(FULL_FRAME)}>
            Whole picture
          </Button>
        </div>
        <div className="at-scale" role="status">
          {!about && 'Drag a box round the part to use.'}
          {about && !largest && (
            <>
              At the map’s scale this part is about {about}.{' '}
              {Math.min(atScale.cols, atScale.rows) >= GRID_MIN && (
                <Button look="link" onClick={() => void take(crop, atScale.cols)}>
                  Use the map’s scale
                </Button>
              )}
            </>
          )}
          {about && largest && (
            <>
              At the map’s scale this part is about {about}. Battle maps go up to {GRID_MAX} squares
              ({squaresText(GRID_MAX, units)}), so the AI would have to squeeze it.{' '}
              {canTake && (
                <Button
                  title="Shrinks the box round its middle to that size at the map’s scale"
                  onClick={() => void onChange({ ...follow, ...largest })}
                >
                  Create the largest map: {largest.cols} × {largest.rows} squares
                </Button>
              )}
            </>
          )}
        </div>
      </div>
    </section>
  );
}

const partText = ({ cols, rows }: MapSquares, units: Units): string =>
  `${distanceText(cols * KM_PER_SQUARE, units)} × ${distanceText(rows * KM_PER_SQUARE, units)}`;

/** Drags a box over a picture. A press without one leaves the part as it is. */
function useBox(crop: Crop, onBox: (crop: Crop) => unknown) {
  const [drag, setDrag] = useState<{ from: [number, number]; to: [number, number] } | null>(null);
  const at = ({ clientX, clientY, currentTarget }: PointerEvent): [number, number] => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    const part = (value: number) => Math.min(1, Math.max(0, value));
    return [part((clientX - left) / width), part((clientY - top) / height)];
  };
  const boxOf = ({ from, to }: NonNullable<typeof drag>): Crop => ({
    x: Math.min(from[0], to[0]),
    y: Math.min(from[1], to[1]),
    w: Math.abs(from[0] - to[0]),
    h: Math.abs(from[1] - to[1]),
  });
  return {
    box: drag ? boxOf(drag) : crop,
    handlers: {
      onPointerDown: (event: PointerEvent) => {
        if (event.button !== 0) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        setDrag({ from: at(event), to: at(event) });
        escapePutsBack(event, () => setDrag(null));
      },
      onPointerMove: (event: PointerEvent) => drag && setDrag({ ...drag, to: at(event) }),
      onPointerUp: () => {
        const box = drag && boxOf(drag);
        setDrag(null);
        if (box && box.w > LEAST_BOX && box.h > LEAST_BOX) void onBox(box);
      },
      onPointerCancel: () => setDrag(null),
    },
  };
}
