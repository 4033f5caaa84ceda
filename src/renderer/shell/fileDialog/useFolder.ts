import { callChannel } from '@renderer/store/callChannel';
import type { FileEntry, FolderListing } from '@shared/shell/fileDialog';
import { useEffect, useRef, useState } from 'react';

/** The folder that the dialog shows. One that can't be read leaves the last one in sight. */
export function useFolder(start: string) {
  const [listing, setListing] = useState<FolderListing | null>(null);
  const [problem, setProblem] = useState<string | null>(null);
  /** What is shown once the last request is answered. */
  const coming = useRef<Promise<FolderListing | null>>(Promise.resolve(null));

  const go = (folder: string) => {
    const before = coming.current;
    const answer = callChannel('files:list', { folder }).then(
      (listing) => {
        if (coming.current === answer) {
          setListing(listing);
          setProblem(null);
        }
        return listing;
      },
      (failure: Error) => {
        if (coming.current === answer) setProblem(failure.message);
        return before;
      },
    );
    coming.current = answer;
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only as the dialog opens
  useEffect(() => go(start), []);

  return { listing, coming, problem, setProblem, go };
}

/** Several orders, folders always first. The core sends the entries by name. */
export type Order = 'name' | 'changed';

export function inOrder(entries: FileEntry[], order: Order): FileEntry[] {
  if (order === 'name') return entries;
  return entries.toSorted(
    (a, b) => Number(b.isFolder) - Number(a.isFolder) || b.changedAt.localeCompare(a.changedAt),
  );
}
