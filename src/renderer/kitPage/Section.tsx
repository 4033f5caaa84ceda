import type { ReactNode } from 'react';

/** A part of the widget sheet with its name. */
export function Section({ name, children }: { name: string; children: ReactNode }) {
  return (
    <section className="w-sec" aria-label={name}>
      <h3 className="section">{name}</h3>
      {children}
    </section>
  );
}
