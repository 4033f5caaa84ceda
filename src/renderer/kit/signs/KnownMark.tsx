import { Mark } from './marks';

/** Whether the party has found a place or a person. */
export const KnownMark = ({ on }: { on: boolean }) =>
  on ? <Mark tone="good">Party knows</Mark> : <span className="muted">Not found yet</span>;
