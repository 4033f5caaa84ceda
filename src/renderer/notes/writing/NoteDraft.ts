import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { edit } from '@renderer/store/edit';
import { waitForStored } from '@renderer/store/unsavedTexts';
import type { Block } from '@shared/notes/blocks';
import { blockLines } from '@shared/notes/noteLines';
import { blocksToText } from '@shared/notes/plainText';
import { htmlToBlocks } from '../editor/htmlToBlocks';
import { saveNote } from '../saveNote';
import { dropDraft, keepDraft } from './unsavedDraft';

const PAUSE_MS = 3000;

/** What is being written on a note's page, until it is stored. */
export class NoteDraft {
  isChanged = false;
  /** What there was to say about the last save; null before the first one. */
  told: string | null = null;
  /** The lines that the saves so far brought into the note. */
  readonly #newLines = new Set<string>();
  #lastSave: Promise<boolean> = Promise.resolve(true);
  #pause = 0;

  constructor(
    readonly noteId: string,
    readonly page: HTMLElement,
    /** When the version was saved that it was begun from. */
    private since: string,
  ) {}

  /** To be called with every change. */
  changed(): void {
    this.isChanged = true;
    clearTimeout(this.#pause);
    this.#pause = window.setTimeout(() => keepDraft(this.noteId, this.read()), PAUSE_MS);
  }

  /** Nothing of it is to be stored. Answers what was written since the last save, if anything was. */
  putAside(): Block[] | null {
    const written = this.isChanged ? this.read() : null;
    this.isChanged = false;
    this.#lastSave = Promise.resolve(true);
    clearTimeout(this.#pause);
    dropDraft(this.noteId);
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
    clearTimeout(this.#pause);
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
    if (!this.isChanged) dropDraft(this.noteId);
    return true;
  }
}
