import type { ReactNode } from 'react';

interface OutlineBarProps {
  title: string;
  hint: string;
  children: ReactNode;
}

/** What is being drawn on the map, at its top. A press on its buttons leaves the keys to the map. */
export function OutlineBar({ title, hint, children }: OutlineBarProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps the focus where it is
    <div className="map-bar outline-bar" onMouseDown={(event) => event.preventDefault()}>
      <p role="status">
        <b>{title}</b> {hint}
      </p>
      <div className="map-bar-row">{children}</div>
    </div>
  );
}
