import { readPref, writePref } from '@renderer/store/preferences/storage';
import { type CSSProperties, useState } from 'react';
import { Splitter } from './Splitter';

/** A panel's width that is kept on this computer. */
export function useSplitWidth(key: string, fallback: number) {
  const [width, setWidth] = useState(() => Number(readPref(`cv-split-${key}`)) || fallback);
  const store = (next: number) => {
    setWidth(next);
    writePref(`cv-split-${key}`, String(Math.round(next)));
  };
  return [width, store] as const;
}

/** A side panel of a screen that can be made wider: put `style` on it and draw `grip` inside. */
export function useSidePanel(
  key: string,
  side: 'left' | 'right',
  initial: number,
  min = 200,
  max = 720,
) {
  const [stored, setWidth] = useSplitWidth(key, initial);
  const width = Math.max(min, Math.min(stored, max));
  const style: CSSProperties = { width };
  const grip = (
    <Splitter
      value={width}
      onChange={setWidth}
      side={side}
      min={min}
      max={max}
      initial={initial}
      label="Resize the side panel"
    />
  );
  return { width, style, grip };
}
