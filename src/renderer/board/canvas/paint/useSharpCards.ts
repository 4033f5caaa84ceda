import { useReactFlowStoreApi } from '@xyflow/react';
import { useEffect } from 'react';
import { watchPixels } from './watchPixels';

const RESTS_AFTER_MS = 200;

/**
 * The browser keeps a picture of the cards, and one of the maps under them. They are quick to move, and
 * blurred at another size or between two pixels. Once the view rests, this has it draw them anew.
 */
export function useSharpCards(home: HTMLElement | null): void {
  const flow = useReactFlowStoreApi();
  useEffect(() => {
    if (!home) return;
    const layers = home.querySelectorAll<HTMLElement>('.react-flow__viewport, .underlay');
    const setWillChange = (value: string) => {
      for (const { style } of layers) style.willChange = value;
    };
    let drawn = { x: 0, y: 0, scale: devicePixelRatio };
    let timer = 0;
    const sharpen = () => {
      const [left, top, zoom] = flow.viewportStore.getState().transform;
      const x = left * devicePixelRatio;
      const y = top * devicePixelRatio;
      const scale = zoom * devicePixelRatio;
      if (scale === drawn.scale && isWhole(x - drawn.x) && isWhole(y - drawn.y)) return;
      drawn = { x, y, scale };
      setWillChange('auto');
      requestAnimationFrame(() => requestAnimationFrame(() => setWillChange('')));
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

const isWhole = (pixels: number): boolean => Math.abs(pixels - Math.round(pixels)) < 0.05;
