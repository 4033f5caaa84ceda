import type { FileEntry, FolderListing } from '@shared/shell/fileDialog';
import { useEffect, useState } from 'react';
import { callChannel } from '../callChannel';

/** The folder that the dialog shows. One that can't be read leaves the last one in sight. */
export function useFolder(start: string) {
  const [listing, setListing] = useState<FolderListing | null>(null);
  const [problem, setProblem] = useState<string | null>(null);
  const [wanted, setWanted] = useState({ folder: start });

  useEffect(() => {
    let isLate = false;
    callChannel('files:list', wanted).then(
      (answer) => {
        if (isLate) return;
        setListing(answer);
        setProblem(null);
      },
      (failure: Error) => {
        if (!isLate) setProblem(failure.message);
      },
    );
    return () => {
      isLate = true;
    };
  }, [wanted]);

  return { listing, problem, setProblem, go: (folder: string) => setWanted({ folder }) };
}

/** Several orders, folders always first. The core sends the entries by name. */
export type Order = 'name' | 'changed';

export function inOrder(entries: FileEntry[], order: Order): FileEntry[] {
  if (order === 'name') return entries;
  return entries.toSorted(
    (a, b) => Number(b.isFolder) - Number(a.isFolder) || b.changedAt.localeCompare(a.changedAt),
  );
}
