import {
  Dialog,
  framingStyle,
  pictureOf,
  readPictureFrame,
  SettingsForm,
  Slider,
} from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { act } from '@renderer/store/useWindow';
import type { Position } from '@shared/basics/schemas';
import type { EntityView } from '@shared/cards/cards';
import type { PictureFrame } from '@shared/pictures/pictureFrame';
import {
  type KeyboardEvent,
  type PointerEvent,
  type RefObject,
  useEffect,
  useRef,
  useState,
} from 'react';
import { DEFAULT_FRAME, movedFrame, storedFrame, zoomedFrame } from './framing';

interface FramePictureDialogProps {
  card: EntityView;
  onClose: () => void;
}

/** Chooses which part of a card's picture shows where there is little room. */
export function FramePictureDialog({ card, onClose }: FramePictureDialogProps) {
  const [frame, setFrame] = useState(() => readPictureFrame(card) ?? DEFAULT_FRAME);
  const store = (picture_frame: PictureFrame | null) =>
    act('entity:update', {
      id: card.id,
      patch: { attributes: { picture_frame } },
    });
  const preview = { url: assetUrl(pictureOf(card) ?? '', 1024), frame, onChange: setFrame };
  return (
    <Dialog open title={`Frame picture: ${card.name}`} kind="frame-picture" onClose={onClose}>
      <SettingsForm
        canSave
        onSave={() => store(storedFrame(frame))}
        reset={{ label: 'Reset', disabled: false, run: () => store(null) }}
        onClose={onClose}
      >
        <p className="hint">
          Drag the picture to move it; the mouse wheel or the slider zooms. Shown this way on the
          card, the Inspector and the desk.
        </p>
        <div className="frame-previews">
          <Preview {...preview} label="Tall" className="tall" />
          <Preview {...preview} label="Wide" className="wide" />
        </div>
        <Slider
          id="frame-zoom"
          label="Zoom"
          min={1}
          max={4}
          step={0.05}
          value={frame.zoom}
          onChange={(zoom) => setFrame({ ...frame, zoom })}
        />
      </SettingsForm>
    </Dialog>
  );
}

interface PreviewProps {
  url: string;
  label: string;
  className: string;
  frame: PictureFrame;
  onChange: (frame: PictureFrame) => void;
}

const KEY_STEP_PX = 8;
const KEY_PUSHES: Record<string, Position> = {
  ArrowLeft: { x: -KEY_STEP_PX, y: 0 },
  ArrowRight: { x: KEY_STEP_PX, y: 0 },
  ArrowUp: { x: 0, y: -KEY_STEP_PX },
  ArrowDown: { x: 0, y: KEY_STEP_PX },
};

/** The picture in a box of one shape. It follows the pointer, the wheel and the arrow keys. */
function Preview({ url, label, className, frame, onChange }: PreviewProps) {
  const box = useRef<HTMLButtonElement>(null);
  const drag = useRef<(Position & { frame: PictureFrame }) | null>(null);
  useWheel(box, (wheelY) => onChange(zoomedFrame(frame, wheelY)));

  const moved = (from: PictureFrame, by: Position): PictureFrame => {
    const { clientWidth: width, clientHeight: height } = box.current!;
    return movedFrame(from, by, { width, height });
  };
  const onPointerDown = (event: PointerEvent) => {
    box.current!.setPointerCapture(event.pointerId);
    drag.current = { x: event.clientX, y: event.clientY, frame };
  };
  const onPointerMove = ({ clientX, clientY }: PointerEvent) => {
    if (!drag.current) return;
    const { x, y, frame } = drag.current;
    onChange(moved(frame, { x: clientX - x, y: clientY - y }));
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const by = KEY_PUSHES[event.key];
    if (by) onChange(moved(frame, by));
    else if (event.key === 'Enter') box.current!.form!.requestSubmit();
    else return;
    event.preventDefault();
  };
  return (
    <figure>
      <button
        ref={box}
        type="button"
        className={`framed ${className}`}
        aria-label={`${label}: drag the picture, or move it with the arrow keys`}
        onPointerDown={onPointerDown}
        onPointerMove={onPointerMove}
        onLostPointerCapture={() => {
          drag.current = null;
        }}
        onKeyDown={onKeyDown}
      >
        <img src={url} alt="" draggable={false} style={framingStyle(frame)} />
      </button>
      <figcaption className="hint">{label}</figcaption>
    </figure>
  );
}

/** React's own wheel events can't keep the dialog from scrolling along. */
function useWheel(box: RefObject<HTMLElement | null>, onTurn: (wheelY: number) => void): void {
  const latest = useRef(onTurn);
  latest.current = onTurn;
  useEffect(() => {
    const element = box.current!;
    const onWheel = (event: WheelEvent) => {
      event.preventDefault();
      latest.current(event.deltaY);
    };
    element.addEventListener('wheel', onWheel, { passive: false });
    return () => element.removeEventListener('wheel', onWheel);
  }, [box]);
}
