import type { ReactNode } from 'react';

/** Tools that belong together, over their name. */
export function ToolGroup({ name, children }: { name: string; children: ReactNode }) {
  return (
    <fieldset className="tool-row" aria-label={name}>
      <div>{children}</div>
      <span aria-hidden="true">{name}</span>
    </fieldset>
  );
}
