import { Icon, useCtrlPan } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import type { MapInfo } from '@shared/places/maps';
import { LARGEST_SHOWN_PX } from '@shared/store/assets';
import { Maximize, Minus, Plus } from 'lucide-react';
import {
  type KeyboardEvent,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useStore } from 'zustand';
import { MapCamera } from './MapCamera';
import { type MapPointerCalls, mapPointer } from './mapPointer';
import { keepNamesInSight, NAMES_REST_MS } from './namesInSight';
import type { Size } from './transform';
import { CameraContext, labelBox } from './useCamera';

interface MapViewProps extends MapPointerCalls {
  map: Pick<MapInfo, 'id' | 'name' | 'url' | 'width' | 'height'>;
  /** Opens as it was left on this computer. */
  keepsView?: boolean;
  /** Screen pixels that stay free under the whole picture. */
  freeBelow?: number;
  /** Stays in sight until somebody moves the map. */
  party?: { x: number; y: number } | null;
  /** Drawn over the picture, in its pixels. */
  layer?: ReactNode;
  /** Moves with the picture, in letters that keep their size: place it with `onMap`. */
  labels?: ReactNode;
  /** Lies over the map in its place, and takes its own clicks and its own scrolling. */
  children?: ReactNode;
  /** Lies over the map when the file of its picture can't be shown. */
  withoutPicture?: ReactNode;
  /** Hears of every key first; true: it was meant for it. */
  onKeyDown?: (event: KeyboardEvent) => boolean;
  noDoubleClickZoom?: boolean;
}

/** A map's picture that is moved and zoomed, with what lies on it. Another map needs another `key`. */
export function MapView({
  map,
  keepsView = false,
  freeBelow = 0,
  party,
  layer,
  labels,
  children,
  withoutPicture,
  onKeyDown,
  noDoubleClickZoom = false,
  ...calls
}: MapViewProps) {
  const [camera] = useState(() => new MapCamera(keepsView ? map.id : undefined));
  const [frame, setFrame] = useState<HTMLElement | null>(null);
  // A picture whose size the core couldn't read tells it once it is loaded.
  const [loaded, setLoaded] = useState<Size | null>(null);
  const [failed, setFailed] = useState('');
  const width = map.width ?? loaded?.width;
  const height = map.height ?? loaded?.height;
  const picture = useMemo(() => (width && height ? { width, height } : null), [width, height]);

  useLayoutEffect(() => (frame ? camera.watch(frame) : undefined), [camera, frame]);
  useLayoutEffect(() => {
    if (picture) camera.setPicture(picture, freeBelow);
  }, [camera, picture, freeBelow]);
  const { x, y } = party ?? {};
  useLayoutEffect(() => {
    if (x !== undefined && y !== undefined) camera.follow([x, y]);
  }, [camera, x, y]);
  useCtrlPan(frame, (dx, dy) => camera.panBy(dx, dy));
  useWheelZoom(frame, camera);

  const latest = useRef(calls);
  latest.current = calls;
  const pointer = useMemo(() => mapPointer(camera, () => latest.current), [camera]);

  const onKey = (event: KeyboardEvent) => {
    if (event.target !== event.currentTarget) return;
    const step = KEYS[event.key];
    if (!onKeyDown?.(event)) {
      if (!step || event.ctrlKey || event.metaKey || event.altKey) return;
      step(camera);
    }
    event.preventDefault();
  };

  return (
    <CameraContext value={camera}>
      <div className="map-view">
        <div
          ref={setFrame}
          className="map-frame"
          role="application"
          // biome-ignore lint/a11y/noNoninteractiveTabindex: an application takes keys
          tabIndex={0}
          aria-label={`Map of ${map.name}. Scroll or press plus and minus to zoom, drag or use the arrow keys to move, 0 to fit.`}
          {...pointer}
          onKeyDown={onKey}
          onDoubleClick={({ target, clientX, clientY }) => {
            if (noDoubleClickZoom || (target as Element).closest('button')) return;
            camera.zoom(1.6, [clientX, clientY]);
          }}
        >
          <Picture
            src={assetUrl(map.url, LARGEST_SHOWN_PX)}
            size={picture}
            camera={camera}
            isFailed={failed === map.url}
            onSize={setLoaded}
            onFail={() => setFailed(map.url)}
          />
          {picture && <Over picture={picture} camera={camera} layer={layer} labels={labels} />}
        </div>
        {picture && children}
        {failed === map.url && withoutPicture}
        <ZoomButtons camera={camera} />
      </div>
    </CameraContext>
  );
}

const STEP_PX = 60;
const KEYS: Record<string, (camera: MapCamera) => void> = {
  '+': (camera) => camera.zoom(1.25),
  '=': (camera) => camera.zoom(1.25),
  '-': (camera) => camera.zoom(0.8),
  _: (camera) => camera.zoom(0.8),
  0: (camera) => camera.showAll(),
  ArrowLeft: (camera) => camera.panBy(STEP_PX, 0),
  ArrowRight: (camera) => camera.panBy(-STEP_PX, 0),
  ArrowUp: (camera) => camera.panBy(0, STEP_PX),
  ArrowDown: (camera) => camera.panBy(0, -STEP_PX),
};

interface PictureProps {
  src: string;
  size: Size | null;
  camera: MapCamera;
  isFailed: boolean;
  onSize: (size: Size) => void;
  onFail: () => void;
}

function Picture({ src, size, camera, isFailed, onSize, onFail }: PictureProps) {
  const image = useRef<HTMLImageElement>(null);
  useDrawn(camera, ({ scale, x, y }) => {
    image.current!.style.transform = `translate(${x}px, ${y}px) scale(${scale})`;
  });
  return (
    <>
      <img
        ref={image}
        className="map-picture"
        src={src}
        alt=""
        draggable={false}
        style={{ ...size, visibility: size && !isFailed ? undefined : 'hidden' }}
        onError={onFail}
        onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) =>
          onSize({ width: naturalWidth, height: naturalHeight })
        }
      />
      <div className="map-dusk" />
    </>
  );
}

interface OverProps {
  picture: Size;
  camera: MapCamera;
  layer: ReactNode;
  labels: ReactNode;
}

/** A move only shifts it. A zoom also changes its size, and with that the places of the labels. */
function Over({ picture, camera, layer, labels }: OverProps) {
  const box = useRef<HTMLDivElement>(null);
  useDrawn(camera, ({ scale, x, y }, before) => {
    const { style } = box.current!;
    style.transform = `translate(${x}px, ${y}px)`;
    if (scale === before?.scale) return;
    const { width, height } = labelBox(scale);
    style.width = `${width}px`;
    style.height = `${height}px`;
  });
  // Also after each drawing: other names may stand there.
  useEffect(() => {
    const keep = () => keepNamesInSight(box.current!.parentElement!);
    let resting = window.setTimeout(keep, NAMES_REST_MS);
    const end = camera.state.subscribe(() => {
      clearTimeout(resting);
      resting = window.setTimeout(keep, NAMES_REST_MS);
    });
    return () => {
      end();
      clearTimeout(resting);
    };
  });
  return (
    <div ref={box} className="map-over">
      {layer && <Drawing picture={picture} camera={camera} layer={layer} />}
      {labels}
    </div>
  );
}

/** Stretched by more than this, lines are seen to be too thick or too thin. */
const MOST_STRETCHED = 1.25;
const RESTS_AFTER_MS = 100;

/**
 * What lies on the picture can be hundreds of areas. During a zoom the graphics card stretches what was
 * drawn; it is drawn anew now and then, and sharp once the zoom has ended.
 */
function Drawing({ picture: { width, height }, camera, layer }: Omit<OverProps, 'labels'>) {
  const svg = useRef<SVGSVGElement>(null);
  const drawn = useRef({ scale: 0, resting: 0 });
  const draw = () => {
    const { scale } = camera.state.getState();
    drawn.current.scale = scale;
    svg.current!.setAttribute('width', String(width * scale));
    svg.current!.setAttribute('height', String(height * scale));
    svg.current!.style.transform = '';
  };
  useDrawn(camera, ({ scale }, before) => {
    if (scale === before?.scale) return;
    clearTimeout(drawn.current.resting);
    const stretch = scale / drawn.current.scale;
    if (!before || Math.max(stretch, 1 / stretch) > MOST_STRETCHED) return draw();
    svg.current!.style.transform = `scale(${stretch})`;
    drawn.current.resting = window.setTimeout(draw, RESTS_AFTER_MS);
  });
  useEffect(() => () => clearTimeout(drawn.current.resting), []);
  return (
    <svg ref={svg} viewBox={`0 0 ${width} ${height}`} aria-hidden="true">
      {layer}
    </svg>
  );
}

type CameraNow = ReturnType<MapCamera['state']['getState']>;

/** Draws by styles alone, at every move of the map. */
function useDrawn(camera: MapCamera, draw: (now: CameraNow, before?: CameraNow) => void): void {
  const latest = useRef(draw);
  latest.current = draw;
  useLayoutEffect(() => {
    latest.current(camera.state.getState());
    return camera.state.subscribe((now, before) => latest.current(now, before));
  }, [camera]);
}

function ZoomButtons({ camera }: { camera: MapCamera }) {
  const percent = useStore(camera.state, (s) => Math.round((s.scale / s.fitScale) * 100));
  return (
    // biome-ignore lint/a11y/useSemanticElements: a name to be read out, no fields
    <div className="zoom on-table" role="group" aria-label="Map zoom">
      <button type="button" title="Zoom in" aria-label="Zoom in" onClick={() => camera.zoom(1.25)}>
        <Icon icon={Plus} />
      </button>
      <output aria-live="polite">{percent}%</output>
      <button type="button" title="Zoom out" aria-label="Zoom out" onClick={() => camera.zoom(0.8)}>
        <Icon icon={Minus} />
      </button>
      <button type="button" title="Fit" aria-label="Fit" onClick={() => camera.showAll()}>
        <Icon icon={Maximize} />
      </button>
    </div>
  );
}

/** React's own wheel events can't keep the page from scrolling along. */
function useWheelZoom(frame: HTMLElement | null, camera: MapCamera): void {
  useEffect(() => {
    if (!frame) return;
    const onWheel = (event: WheelEvent) => {
      event.preventDefault();
      camera.zoom(Math.exp(-0.0015 * event.deltaY), [event.clientX, event.clientY]);
    };
    frame.addEventListener('wheel', onWheel, { passive: false });
    return () => frame.removeEventListener('wheel', onWheel);
  }, [frame, camera]);
}
