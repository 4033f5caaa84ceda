import { isTypingTarget, useSidePanel } from '@renderer/kit';
import type { ActView, TimelineView } from '@shared/timeline/view';
import { useEffect, useRef } from 'react';
import { ActPanel } from './ActPanel';

interface ActSideProps {
  view: TimelineView;
  /** A new one each time an act is chosen. */
  selection: object | null;
  selected: ActView;
  onClose: () => void;
}

/**
 * The selected act, beside the lanes. An act that was chosen by key hands the keys on to it. Esc closes
 * it wherever the focus is, which goes with each button that has done its work.
 */
export function ActSide({ view, selection, selected, onClose }: ActSideProps) {
  const { style, grip } = useSidePanel('timeline-side', 'right', 380);
  const side = useRef<HTMLElement>(null);
  useEffect(() => {
    const isByKey = document.activeElement?.matches('.act:focus-visible');
    if (selection && isByKey) side.current!.focus();
  }, [selection]);

  const close = () => {
    const act = side.current!.parentElement!.querySelector<HTMLElement>('.act.is-selected');
    act?.focus({ preventScroll: true });
    onClose();
  };
  const latestClose = useRef(close);
  latestClose.current = close;
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.defaultPrevented) return;
      if (event.target instanceof HTMLOptionElement) return; // its list closes itself
      // First only out of the field: closing would take a trigger that is half made along.
      if (isTypingTarget(event)) side.current!.focus();
      else latestClose.current();
    };
    document.addEventListener('keydown', onKeyDown);
    return () => document.removeEventListener('keydown', onKeyDown);
  }, []);

  return (
    <aside
      ref={side}
      className="side scroll-fade"
      style={style}
      aria-label="Selected act"
      tabIndex={-1}
    >
      {grip}
      <ActPanel key={selected.id} view={view} act={selected} onClose={close} />
    </aside>
  );
}
