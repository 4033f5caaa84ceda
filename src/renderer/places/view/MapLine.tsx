import type { ReactNode } from 'react';

/** What there is to say of a map, in a line under it. */
export function MapLine({ children }: { children: ReactNode }) {
  return <p className="where-now on-table">{children}</p>;
}
