import type { ReactNode } from 'react';

/** "kit.html#Fields,Pickers" shows only these sections: the rest would only take time. */
const wanted = location.hash.slice(1).split(',').filter(Boolean).map(decodeURIComponent);
export const isWholePage = wanted.length === 0;

export function isShown(section: string): boolean {
  return isWholePage || wanted.includes(section);
}

/** A part of the widget sheet with its name. */
export function Section({ name, children }: { name: string; children: ReactNode }) {
  if (!isShown(name)) return null;
  return (
    <section className="w-sec" aria-label={name}>
      <h3 className="section">{name}</h3>
      {children}
    </section>
  );
}
