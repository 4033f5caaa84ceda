import { edit } from '@renderer/store/edit';
import type { Block } from '@shared/notes/blocks';
import type { NoteMeta } from '@shared/notes/noteDocs';
import type { NewSection } from '@shared/notes/sections';
import { saveNote } from './saveNote';

/** Changes how a note is shown or what it belongs to, from what it is now. */
export const changeMeta = (id: string, change: (meta: NoteMeta) => NoteMeta) =>
  edit(`note meta:${id}`, async ({ query, act }) => {
    const view = await query('notes:screen');
    const doc = view?.docs.find((doc) => doc.id === id);
    if (!doc) return;
    const meta = change(doc.meta);
    return meta === doc.meta ? null : act('notedoc:setMeta', { id, meta });
  });

/**
 * Changes the newest text of a note. `change` answers null where what it was meant for is gone; the same
 * blocks save no version. `did` says what was done. Answers whether the text is as it was wanted.
 */
export const changeText = (
  id: string,
  change: (blocks: Block[]) => Block[] | null,
  options: { section?: NewSection; did?: string } = {},
): Promise<true | undefined> =>
  edit(`note:${id}`, async ({ query, say }) => {
    const content = await query('notedoc:content', { id });
    if (!content?.blocks) return;
    const next = change(content.blocks);
    if (next === null) say('This part of the note was changed meanwhile.', true);
    else if (next === content.blocks || (await saveNote(id, next, options))) return true;
  });

/**
 * Puts others in the place of one block of a note's newest text. The block is known by what it said:
 * what stands around it can have changed since it was shown.
 */
export const changeBlock = (
  id: string,
  { at, block }: { at: number; block: Block },
  change: (block: Block) => Block[],
  did?: string,
): Promise<true | undefined> => {
  const seen = JSON.stringify(block);
  const isSame = (other: Block | undefined) => JSON.stringify(other) === seen;
  const changeHere = (blocks: Block[]) => {
    const place = isSame(blocks[at]) ? at : blocks.findIndex(isSame);
    return place < 0 ? null : blocks.toSpliced(place, 1, ...change(block));
  };
  return changeText(id, changeHere, { did });
};
