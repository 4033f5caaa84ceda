import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { storeBeforeLeaving, waitForStored } from '@renderer/store/unsavedTexts';
import type { Block } from '@shared/notes/blocks';
import { blocksToText, textToBlocks } from '@shared/notes/plainText';
import { useLayoutEffect, useRef, useState } from 'react';
import { blocksToHtml } from '../editor/blocksToHtml';
import { htmlToBlocks } from '../editor/htmlToBlocks';

export interface JournalText {
  text: string;
  /** The text with its formatting; without, the signs in it are read. */
  blocks: Block[] | null;
}

/** Stores a text; `before` is what the page had of it, unless nobody knows what was stored. */
export type SaveJournal = (text: string, blocks: Block[], before?: Block[]) => Promise<unknown>;

const SAVE_MS = 1500;

/**
 * The page of a journal: it shows the stored text, and stores what is written while that goes on, when
 * the page is left by any way, and after a failure with the next key. While something isn't stored
 * yet, changes from elsewhere wait.
 */
export function useJournalPage({ text, blocks }: JournalText, save: SaveJournal) {
  const page = useRef<HTMLDivElement>(null);
  const [failure, setFailure] = useState<string | null>(null);
  const latest = useRef({ save, shown: '', before: undefined as Block[] | undefined });
  latest.current.save = save;
  const state = useRef({ isChanged: false, onTheirWay: 0, timer: 0, isGone: false });

  const saveNow = useRef(() => {
    const now = state.current;
    clearTimeout(now.timer);
    now.timer = 0;
    if (!now.isChanged || !page.current) return;
    now.isChanged = false;
    const blocks = htmlToBlocks(page.current);
    const text = blocksToText(blocks);
    const { save, before } = latest.current;
    Object.assign(latest.current, { shown: tellApart({ text, blocks }), before: blocks });
    now.onTheirWay++;
    const answer = save(text, blocks, before).then(
      () => {
        if (!now.isGone) setFailure(null);
        return true;
      },
      (cause: Error) => {
        now.isChanged = true;
        latest.current.before = undefined;
        if (now.isGone) askToCopy(text);
        else setFailure(cause.message);
      },
    );
    waitForStored(answer);
    void answer.finally(() => now.onTheirWay--);
  });

  useLayoutEffect(() => {
    const now = state.current;
    const next = tellApart({ text, blocks });
    if (now.isChanged || now.onTheirWay > 0 || next === latest.current.shown) return;
    const before = blocks ?? textToBlocks(text);
    Object.assign(latest.current, { shown: next, before });
    page.current!.innerHTML = blocksToHtml(before);
  }, [text, blocks]);

  useLayoutEffect(() => {
    const now = state.current;
    const element = page.current!;
    const store = saveNow.current;
    now.isGone = false;
    document.execCommand('defaultParagraphSeparator', false, 'p');
    element.addEventListener('blur', store);
    const end = storeBeforeLeaving(store);
    return () => {
      now.isGone = true;
      store();
      end();
      element.removeEventListener('blur', store);
    };
  }, []);

  const changed = () => {
    const now = state.current;
    now.isChanged = true;
    now.timer ||= window.setTimeout(saveNow.current, SAVE_MS);
  };
  const format = (command: string, value?: string) => {
    document.execCommand('styleWithCSS', false, 'true');
    document.execCommand(command, false, value);
    changed();
  };
  return { page, failure, changed, format };
}

const tellApart = ({ text, blocks }: JournalText): string => JSON.stringify([text, blocks]);
