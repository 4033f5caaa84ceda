import type { Campaign } from '@main/campaign';
import type { Block } from '@shared/notes/blocks';
import { changedLines } from '@shared/notes/noteLines';
import type { SavedNote } from '@shared/notes/requests';
import type { NewSection } from '@shared/notes/sections';
import { type CardNames, writeDocx } from './files/docxWriter';

const CARD_NAMES = Symbol('card names');

/** What is written in Corvane becomes Word files, so every word processor can go on with it. */
export const savedNoteOperations = {
  /** The names that stand for cards where a Word file can't show them. */
  cardNames(this: Campaign): CardNames {
    const cards = this.cardRefs();
    return this.madeOf(CARD_NAMES, [cards], () =>
      Object.fromEntries(cards.map(({ id, name }) => [id, name])),
    );
  },

  /** With `since`, it says whether the note had been saved by somebody else after that. */
  async saveNoteText(
    this: Campaign,
    id: string,
    blocks: Block[],
    { since, section }: { since?: string; section?: NewSection } = {},
  ): Promise<SavedNote> {
    const before = await this.noteTextOrNone(id);
    const lostPictures = this.hiddenPictures(id);
    const bytes = writeDocx(blocks, this.cardNames());
    const { replaced, notFollowing } = await this.saveNoteVersion(id, bytes, undefined, () => {
      if (section) this.setSection(id, section.heading, { kind: section.kind });
    });
    return {
      changed: changedLines(before, blocks),
      updatedAt: this.noteRow(id).updated_at,
      isOverOther: since !== undefined && replaced !== since,
      notFollowing,
      lostPictures,
    };
  },

  /** One Word note of several, each under its title. Pictures have no text to put in. */
  async combineNotes(
    this: Campaign,
    ids: string[],
    title: string,
    removeOriginals: boolean,
  ): Promise<string> {
    const listed = new Map(this.notesInPlay().map((note) => [note.id, note]));
    const blocks: Block[] = [];
    for (const id of ids) {
      const note = listed.get(id);
      if (!note) throw new Error('One of those notes is gone');
      if (note.kind === 'picture') continue;
      blocks.push({ kind: 'h1', runs: [{ text: note.title }] });
      blocks.push(...(await this.noteText(id)).map(oneLower));
    }
    return this.combineNoteDocs(title, writeDocx(blocks, this.cardNames()), ids, removeOriginals);
  },
};

/** A heading under the title of its note. */
export function oneLower(block: Block): Block {
  if (block.kind === 'h1') return { ...block, kind: 'h2' };
  return block.kind === 'h2' ? { ...block, kind: 'h3' } : block;
}
