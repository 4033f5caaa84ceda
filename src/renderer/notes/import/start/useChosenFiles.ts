import { runJob } from '@renderer/store/jobs';
import { say } from '@renderer/store/useWindow';
import { MOST_FILES } from '@shared/notes/import/draft';
import type { FilePreview } from '@shared/notes/import/requests';
import { useRef, useState } from 'react';

/** What the game master decided about a file. */
export interface ChosenFile extends FilePreview {
  /** Its lines that read like instructions to an AI are meant. */
  keepAi: boolean;
  /** It looks like a character sheet, and is to be read as notes all the same. */
  asNotes: boolean;
}

export const isUsable = ({ error, sheet, asNotes }: ChosenFile): boolean =>
  error === null && (!sheet || asNotes);

/** The files that lie on the table, ready to be read. */
export function useChosenFiles() {
  const [files, setFiles] = useState<readonly ChosenFile[]>([]);
  const [looking, setLooking] = useState(0);
  // Those that are still being looked into count, too.
  const paths = useRef(new Set<string>());

  const add = async (chosen: readonly string[]) => {
    const fresh = [...new Set(chosen)].filter((path) => !paths.current.has(path));
    if (fresh.length === 0) return;
    const count = paths.current.size + fresh.length;
    if (count > MOST_FILES) {
      const sentence = `${MOST_FILES} files can be read at once, and these would be ${count}. Nothing was added.`;
      say(sentence, true);
      return;
    }
    for (const path of fresh) paths.current.add(path);
    setLooking((now) => now + fresh.length);
    const previews = await runJob('import:preview', { paths: fresh });
    setLooking((now) => now - fresh.length);
    if (!previews) for (const path of fresh) paths.current.delete(path);
    const found = previews ?? [];
    setFiles((now) => [
      ...now,
      ...found.map((file) => ({ ...file, keepAi: false, asNotes: false })),
    ]);
  };
  return {
    files,
    /** So many more are being looked into. */
    looking,
    add,
    remove: (path: string) => {
      paths.current.delete(path);
      setFiles((now) => now.filter((file) => file.path !== path));
    },
    decide: (path: string, choice: Partial<Pick<ChosenFile, 'keepAi' | 'asNotes'>>) =>
      setFiles((now) => now.map((file) => (file.path === path ? { ...file, ...choice } : file))),
  };
}

export type ChosenFiles = ReturnType<typeof useChosenFiles>;
