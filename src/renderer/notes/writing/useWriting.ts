import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { edit } from '@renderer/store/edit';
import { say } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import { blocksToText } from '@shared/notes/plainText';
import { useEffect, useRef, useState } from 'react';
import { askAboutCards } from '../contents/changeSections';
import { offerCardChanges } from '../import/update/offerCardChanges';
import { saveNote } from '../saveNote';
import type { NoteDraft } from './NoteDraft';

interface Note {
  id: string;
  title: string;
  /** When the version was saved that is written on. */
  savedAt: string;
}

interface WritingOptions {
  /** What is written on at once. */
  first?: readonly Block[];
  /** What is said when it is saved. */
  did: string;
  /** Loads what was saved, before it is shown. */
  load?: () => Promise<void>;
  onEnd: () => void;
}

/** The text that the page is written on with. */
interface Begun {
  blocks: readonly Block[];
  since: string;
  isPutAside: boolean;
}

/** Writing on a note, from "Edit" to "Save" or "Cancel". */
export function useWriting(
  { id, title, savedAt }: Note,
  { first, did, load, onEnd }: WritingOptions,
) {
  const begin = (blocks: readonly Block[], isPutAside = false): Begun => ({
    blocks,
    since: savedAt,
    isPutAside,
  });
  const [begun, setBegun] = useState(() => first && begin(first));
  const draft = useRef<NoteDraft>(null);
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  const end = () => {
    onEnd();
    setBegun(undefined);
  };
  /** Shows the text again once it is stored; answers whether that worked. */
  const store = async () => {
    if (!begun) return true;
    if (!(await draft.current?.store())) return false;
    await load?.();
    end();
    return true;
  };
  const save = async () => {
    const written = draft.current;
    if (!(await store()) || !written || written.told === null) return;
    void askAboutCards(id);
    void offerCardChanges(id, written.newLines(), `${did} ${written.told}`.trim());
  };
  const goOnWith = (written: readonly Block[]) => setBegun(begin(written, true));
  const cancel = () => {
    const written = draft.current!.putAside();
    end();
    if (!written) return;
    const bringBack = () =>
      isShown.current ? goOnWith(written) : void storeAfterAll(id, written, savedAt);
    const action = { label: 'Bring it back', run: bringBack };
    say('What you wrote was put aside', false, action);
  };
  return {
    /** For `NoteWriter`; undefined while the note is only read. */
    page: begun && { ...begun, noteId: id, title, draft, onSave: () => void save() },
    draft,
    write: (blocks: readonly Block[]) => setBegun(begin(blocks)),
    goOnWith,
    store,
    save,
    cancel,
  };
}
export type NoteWriting = ReturnType<typeof useWriting>;

/** Who has gone on to another page gets back what was put aside as a version of the note. */
async function storeAfterAll(id: string, written: Block[], since: string): Promise<void> {
  const stored = await edit(`note:${id}`, () => saveNote(id, written, { since }));
  if (!stored) askToCopy(blocksToText(written));
}
