import { countOfChanges } from '@renderer/store/useWindow';
import {
  createContext,
  type ReactNode,
  type SyntheticEvent,
  useContext,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { giveFocusBack, type OpenLayer, openLayer, whereFocusIs } from './openLayers';

/** The element that layers hang in; the page itself unless a part of it wears a skin of its own. */
export const LayerHome = createContext<HTMLElement | null>(null);

interface LayerProps {
  onClose: () => void;
  modal?: boolean;
  opener?: HTMLElement | null;
  /** Out of sight for a while, with everything that was typed in it. */
  hidden?: boolean;
  children: ReactNode;
}

/** Hangs its children over everything that is open, until Esc or a press outside closes them. */
export function Layer({ onClose, modal = false, opener, hidden = false, children }: LayerProps) {
  const home = useContext(LayerHome) ?? document.body;
  const element = useRef<HTMLDivElement>(null);
  // Asked while rendering: an autofocused field inside takes the focus before any effect runs.
  const [focusBefore] = useState(whereFocusIs);
  const isFirst = useRef(true);
  const latest = useRef({ onClose, opener });
  latest.current = { onClose, opener };

  useLayoutEffect(() => {
    if (hidden) return;
    const layer: OpenLayer = {
      element: element.current!,
      modal,
      cameFrom: isFirst.current ? focusBefore : whereFocusIs(),
      get opener() {
        return latest.current.opener;
      },
      close: () => latest.current.onClose(),
    };
    isFirst.current = false;
    const leave = openLayer(layer);
    // What was typed is stored as the focus moves in here: that is no change made here.
    const opened = setTimeout(() => {
      layer.changesBefore = countOfChanges();
    });
    return () => {
      clearTimeout(opened);
      leave();
      giveFocusBack(layer);
    };
  }, [modal, hidden, focusBefore]);

  return createPortal(
    <div ref={element} className="layer" hidden={hidden} {...KEPT_INSIDE}>
      {children}
    </div>,
    home,
  );
}

/**
 * React hands the events of a layer on to the component that opened it: a press in a dialog would
 * start a drag on the canvas below. Only React is told to stop; the page's own listeners still hear.
 */
function keepInside(event: SyntheticEvent): void {
  event.isPropagationStopped = () => true;
}

const KEPT_INSIDE = {
  onPointerDown: keepInside,
  onPointerMove: keepInside,
  onPointerUp: keepInside,
  onPointerOver: keepInside,
  onPointerOut: keepInside,
  onMouseDown: keepInside,
  onMouseUp: keepInside,
  onMouseOver: keepInside,
  onMouseOut: keepInside,
  onClick: keepInside,
  onDoubleClick: keepInside,
  onContextMenu: keepInside,
  onWheel: keepInside,
  onKeyDown: keepInside,
  onKeyUp: keepInside,
  onFocus: keepInside,
  onBlur: keepInside,
  onSubmit: keepInside,
  onChange: keepInside,
  onPaste: keepInside,
  onDragStart: keepInside,
  onDragOver: keepInside,
  onDrop: keepInside,
};
