import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { edit } from '@renderer/store/edit';
import { keepTyped, letGoTyped } from '@renderer/store/typedTexts';
import { waitForStored } from '@renderer/store/unsavedTexts';
import type { Block } from '@shared/notes/blocks';
import { notePlace } from '@shared/notes/noteDocs';
import { blockLines } from '@shared/notes/noteLines';
import { blocksToText } from '@shared/notes/plainText';
import { htmlToBlocks } from '../editor/htmlToBlocks';
import { saveNote } from '../saveNote';

/** What is being written on a note's page, until it is stored. */
export class NoteDraft {
  isChanged = false;
  /** What there was to say about the last save; null before the first one. */
  told: string | null = null;
  /** The lines that the saves so far brought into the note. */
  readonly #newLines = new Set<string>();
  #lastSave: Promise<boolean> = Promise.resolve(true);

  constructor(
    readonly noteId: string,
    readonly page: HTMLElement,
    /** When the version was saved that it was begun from. */
    private since: string,
  ) {}

  /** To be called with every change. */
  changed(): void {
    this.isChanged = true;
    keepTyped(notePlace(this.noteId), this.read);
  }

  /** Nothing of it is to be stored. Answers what was written since the last save, if anything was. */
  putAside(): Block[] | null {
    const written = this.isChanged ? this.read() : null;
    this.isChanged = false;
    this.#lastSave = Promise.resolve(true);
    letGoTyped(notePlace(this.noteId));
    return written;
  }

  read = (): Block[] => htmlToBlocks(this.page);

  /** What the writing brought into the note and still stands there. */
  newLines(): string[] {
    return blockLines(this.read()).filter((line) => this.#newLines.has(line));
  }

  /** Stores what was written since the last time; answers whether everything is stored then. */
  store(): Promise<boolean> {
    if (!this.isChanged) return this.#lastSave;
    this.isChanged = false;
    this.#lastSave = this.#save(this.read());
    return this.#lastSave;
  }

  /** The same when the page has gone: what can't be stored can still be copied. */
  async storeAtLast(): Promise<void> {
    if (!(await this.store())) askToCopy(blocksToText(this.read()));
  }

  async #save(blocks: Block[]): Promise<boolean> {
    const answer = edit(`note:${this.noteId}`, () =>
      saveNote(this.noteId, blocks, { since: this.since }),
    );
    waitForStored(answer);
    const saved = await answer;
    if (!saved) {
      this.isChanged = true;
      return false;
    }
    this.since = saved.updatedAt;
    this.told = saved.told;
    for (const line of saved.changed) this.#newLines.add(line);
    // What was typed meanwhile went with the stored text.
    if (this.isChanged) this.changed();
    else letGoTyped(notePlace(this.noteId));
    return true;
  }
}
