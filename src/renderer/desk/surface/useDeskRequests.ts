import { useWindow } from '@renderer/store/useWindow';
import { useEffect } from 'react';
import type { DeskKindKey } from '../kinds/deskKind';
import { useDeskStore } from './useDesk';

interface OpenRequest {
  kind: DeskKindKey;
  patch: Record<string, unknown>;
}

/**
 * What other parts of the program want to be seen on the desk: the window event "cv-desk-open", which
 * is taken by preventing its default, and the store's `deskAsked`, which waits until the desk is shown. A
 * window of the desk that stands alone hears only what it can show itself.
 */
export function useDeskRequests(only?: DeskKindKey): void {
  const desk = useDeskStore();
  const asked = useWindow((s) => s.deskAsked);
  useEffect(() => {
    const onOpen = (event: Event) => {
      const { kind, patch } = (event as CustomEvent<OpenRequest>).detail;
      if (only && kind !== only) return;
      desk.getState().openKind(kind, patch);
      event.preventDefault();
    };
    window.addEventListener('cv-desk-open', onOpen);
    return () => window.removeEventListener('cv-desk-open', onOpen);
  }, [desk, only]);
  useEffect(() => {
    if (!asked || only) return;
    desk.getState().openKind(asked.kind as DeskKindKey, asked.patch);
    useWindow.setState({ deskAsked: null });
  }, [desk, asked, only]);
}
