import type { Option } from './Select';

/** What `Select`, `Segments` and `Tabs` offer, from the label of each value. */
export const optionsOf = <V extends string>(labels: Readonly<Record<V, string>>): Option<V>[] =>
  (Object.keys(labels) as V[]).map((value) => ({ value, label: labels[value] }));
