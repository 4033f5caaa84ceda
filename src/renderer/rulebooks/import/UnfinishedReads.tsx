import { Button, useOnce } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, query } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import type { UnfinishedRead } from '@shared/rulebooks/bookReads';
import { spentWords } from '@shared/rulebooks/readCosts';

/** Books that were read and put aside before their entries were imported. */
export function UnfinishedReads() {
  const reads = useAnswer('homebrew:unfinished') ?? [];
  if (reads.length === 0) return null;
  return (
    <ul className="rb-unfinished" aria-label="Read, and not imported yet">
      {reads.map((read) => (
        <Unfinished key={read.id} read={read} />
      ))}
    </ul>
  );
}

function Unfinished({ read }: { read: UnfinishedRead }) {
  const { id, name, at, clears, step, steps, spent, unit } = read;
  const [goOn, isGoing] = useOnce(() => query('homebrew:continue', { id }));
  const [keep] = useOnce(() => act('homebrew:keep', { id }));
  const [discard] = useOnce(() => act('homebrew:discard', { id }));
  return (
    <li title={`Waiting since ${timeOf(at)}; cleared on ${dayOf(clears)} if not imported`}>
      <span>
        <b>{name}</b>
        {steps > 0
          ? `: ${withCommas(step)} of ${withCommas(steps)} read, ${spentWords(spent, unit)} used`
          : ' is read'}
      </span>
      {step < steps && (
        <Button disabled={isGoing} onClick={() => void goOn()}>
          Continue
        </Button>
      )}
      <Button onClick={() => void keep()}>Import what’s read</Button>
      <Button look="danger" onClick={() => void discard()}>
        Discard
      </Button>
    </li>
  );
}

const timeOf = (iso: string): string => new Date(iso).toLocaleString();
const dayOf = (iso: string): string => new Date(iso).toLocaleDateString();
