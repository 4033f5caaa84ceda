import { useReactFlowStoreApi } from '@xyflow/react';
import { useEffect } from 'react';

const RESTS_AFTER_MS = 200;

/**
 * The browser keeps a picture of the cards, which makes them quick to move and blurred at another zoom.
 * Once the zoom rests, this has it draw them anew.
 */
export function useSharpCards(home: HTMLElement | null): void {
  const flow = useReactFlowStoreApi();
  useEffect(() => {
    const cards = home?.querySelector<HTMLElement>('.react-flow__viewport');
    if (!cards) return;
    let drawnAt = 1;
    let timer = 0;
    const sharpen = () => {
      const [, , zoom] = flow.viewportStore.getState().transform;
      if (zoom === drawnAt) return;
      drawnAt = zoom;
      cards.style.willChange = 'auto';
      requestAnimationFrame(() =>
        requestAnimationFrame(() => cards.style.removeProperty('will-change')),
      );
    };
    const unsubscribe = flow.viewportStore.subscribe(() => {
      clearTimeout(timer);
      timer = window.setTimeout(sharpen, RESTS_AFTER_MS);
    });
    return () => {
      unsubscribe();
      clearTimeout(timer);
    };
  }, [flow, home]);
}
