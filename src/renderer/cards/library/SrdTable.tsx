import { Mark, useOnce } from '@renderer/kit';
import { InBook } from '@renderer/reference/InBook';
import { OldName } from '@renderer/reference/OldName';
import { openRuleBookImport } from '@renderer/rulebooks/import/openRuleBookImport';
import { openSrdEntry } from '@renderer/rulebooks/openSrdEntry';
import { withCommas } from '@shared/basics/withCommas';
import type { BookRef } from '@shared/reference/bookRef';
import type { AddedCopy } from './CardsAndRules';

export interface Column {
  label: string;
  look?: string;
}

interface Row {
  key: string;
  name: string;
  /** Its book has its name and little else: there is nothing to copy. */
  isBare?: boolean;
  /** The texts of the columns after the name. */
  cells: string[];
}

interface SrdTableProps {
  kind: 'creature' | 'item';
  columns: Column[];
  /** The first matches. */
  rows: Row[];
  /** How many match. */
  total: number;
  /** What other books hold of this kind. */
  refs: readonly BookRef[];
  search: string;
  /** What to say when there is nothing. */
  empty: string;
  added: AddedCopy[];
  onAdd: (key: string, name: string) => Promise<void>;
}

const MOST_REFS = 100;

/** Entries of the rules, and after them those that only other books have. */
export function SrdTable({
  kind,
  columns,
  rows,
  total,
  refs,
  search,
  empty,
  added,
  onAdd,
}: SrdTableProps) {
  if (rows.length === 0 && refs.length === 0) return <p className="hint">{empty}</p>;
  return (
    <>
      <table className="table srd">
        <thead>
          <tr>
            {columns.map(({ label, look }) => (
              <th key={label} className={look}>
                {label}
              </th>
            ))}
            <th>
              <span className="sr">Action</span>
            </th>
          </tr>
        </thead>
        <tbody>
          {rows.map(({ key, name, isBare, cells }) => (
            <tr key={key}>
              <th scope="row">
                <button
                  type="button"
                  className="read-entry"
                  title="Read it"
                  data-row-name
                  onClick={() => openSrdEntry(kind, key)}
                >
                  {name}
                </button>
                <OldName name={name} search={search} />
                {added.some((copy) => copy.key === key) && (
                  <Mark tone="good">✓ in your campaign</Mark>
                )}
              </th>
              {cells.map((text, at) => {
                const { label, look = 'muted' } = columns[at + 1]!;
                return (
                  <td key={label} className={look}>
                    {text}
                  </td>
                );
              })}
              <td>
                {isBare ? (
                  <span className="muted">no stat block</span>
                ) : (
                  <AddButton onAdd={() => onAdd(key, name)} />
                )}
              </td>
            </tr>
          ))}
          {refs.slice(0, MOST_REFS).map((ref) => (
            <tr key={`${ref.book} ${ref.name}`}>
              <th scope="row">{ref.name}</th>
              <td className="muted" colSpan={columns.length - 1}>
                <InBook of={ref} />
              </td>
              <td>
                <button
                  type="button"
                  className="add-copy"
                  title="Import your own copy of the book for every campaign"
                  onClick={() => openRuleBookImport()}
                >
                  Add rule book
                </button>
              </td>
            </tr>
          ))}
        </tbody>
      </table>
      {(total > rows.length || refs.length > MOST_REFS) && (
        <p className="hint">
          Showing {rows.length} of {total}
          {refs.length > 0 &&
            ` and ${Math.min(MOST_REFS, refs.length)} of ${withCommas(refs.length)} from other books`}
          . Type more to narrow the list.
        </p>
      )}
    </>
  );
}

function AddButton({ onAdd }: { onAdd: () => Promise<void> }) {
  const [add, isBusy] = useOnce(onAdd);
  return (
    <button type="button" className="add-copy" disabled={isBusy} onClick={() => void add()}>
      + Add copy
    </button>
  );
}
