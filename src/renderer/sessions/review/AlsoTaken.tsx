import { counted } from '@shared/basics/counted';
import { groupBy } from '@shared/basics/groupBy';
import { listed } from '@shared/basics/listed';

interface AlsoTakenProps {
  /** Numbers. */
  sessions?: readonly number[];
  changes: readonly string[];
}

/** Names all that goes besides what the button says; nothing where nothing else does. */
export function AlsoTaken({ sessions = [], changes }: AlsoTakenProps) {
  if (changes.length === 0) return null;
  const what = [
    ...sessions.map((number) => `session ${number}`),
    `${counted(changes.length, 'change')} made since`,
  ];
  return (
    <div className="also-taken">
      <p>This also takes back {listed(what)}:</p>
      <ul aria-label="Changes made since">
        {[...groupBy(changes, (label) => label)].map(([label, { length }]) => (
          <li key={label}>{length > 1 ? `${label} ×${length}` : label}</li>
        ))}
      </ul>
    </div>
  );
}
