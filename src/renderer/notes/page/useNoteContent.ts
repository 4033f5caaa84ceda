import { callChannel } from '@renderer/store/callChannel';
import { runJob, useJob } from '@renderer/store/jobs';
import type { NoteDocView } from '@shared/notes/noteDocs';
import type { NoteContent } from '@shared/notes/requests';
import { useCallback, useEffect, useRef, useState } from 'react';

/**
 * What a note says. It is asked again when the note has another version, and not with every refresh: a
 * long one is more than all else that a window shows. A long file is read first.
 */
export function useNoteContent({ id, updatedAt }: Pick<NoteDocView, 'id' | 'updatedAt'>) {
  const [{ answer, failure }, setContent] = useState<{ answer?: NoteContent; failure?: string }>(
    {},
  );
  const asked = useRef(0);
  const load = useCallback(async () => {
    const mine = ++asked.current;
    const content = await callChannel('notedoc:content', { id }).then(
      (answer) => ({ answer }),
      (cause: Error) => ({ failure: cause.message }),
    );
    if (mine === asked.current) setContent(content);
  }, [id]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another version says something else
  useEffect(() => void load(), [load, updatedAt]);

  const job = useJob('notedoc:read', id);
  const isUnread = answer?.blocks === null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another version has to be read, too
  useEffect(() => {
    if (isUnread) void runJob('notedoc:read', { id }).then(load);
  }, [isUnread, id, updatedAt]);
  return {
    blocks: answer?.blocks ?? undefined,
    /** The version that `blocks` are; a newer one can be on its way. */
    savedAt: answer?.updatedAt ?? updatedAt,
    url: answer?.url ?? null,
    failure,
    reading: job?.state === 'running' ? job : null,
    /** For whoever has just saved it. */
    load,
  };
}
