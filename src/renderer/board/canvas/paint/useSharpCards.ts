import { useReactFlowStoreApi } from '@xyflow/react';
import { useEffect } from 'react';
import { watchPixels } from './watchPixels';

const RESTS_AFTER_MS = 200;

/**
 * The browser keeps a picture of the cards, which makes them quick to move and blurred at another size.
 * Once the zoom rests, this has it draw them anew.
 */
export function useSharpCards(home: HTMLElement | null): void {
  const flow = useReactFlowStoreApi();
  useEffect(() => {
    const cards = home?.querySelector<HTMLElement>('.react-flow__viewport');
    if (!cards) return;
    let drawnAt = devicePixelRatio;
    let timer = 0;
    const sharpen = () => {
      const [, , zoom] = flow.viewportStore.getState().transform;
      const scale = zoom * devicePixelRatio;
      if (scale === drawnAt) return;
      drawnAt = scale;
      cards.style.willChange = 'auto';
      requestAnimationFrame(() =>
        requestAnimationFrame(() => cards.style.removeProperty('will-change')),
      );
    };
    const sharpenSoon = () => {
      clearTimeout(timer);
      timer = window.setTimeout(sharpen, RESTS_AFTER_MS);
    };
    const endings = [flow.viewportStore.subscribe(sharpenSoon), watchPixels(sharpenSoon)];
    return () => {
      for (const end of endings) end();
      clearTimeout(timer);
    };
  }, [flow, home]);
}
