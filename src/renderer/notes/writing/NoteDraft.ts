import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { edit } from '@renderer/store/edit';
import { waitForStored } from '@renderer/store/unsavedTexts';
import { useBoard } from '@renderer/store/useBoard';
import type { Block } from '@shared/notes/blocks';
import { blocksToText } from '@shared/notes/plainText';
import { lostWords, savedWords } from '../contents/changeSections';
import { htmlToBlocks } from '../editor/htmlToBlocks';
import { dropDraft, keepDraft } from './unsavedDraft';

const PAUSE_MS = 3000;

/** What is being written on a note's page, until it is stored. */
export class NoteDraft {
  isChanged = false;
  /** What there was to say about the last save. */
  told = '';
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

  /** Nothing of it is to be stored. */
  forget(): void {
    this.isChanged = false;
    this.#lastSave = Promise.resolve(true);
    clearTimeout(this.#pause);
    dropDraft(this.noteId);
  }

  read = (): Block[] => htmlToBlocks(this.page);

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
    const answer = edit(`note:${this.noteId}`, ({ act }) =>
      act('notedoc:save', { id: this.noteId, blocks, since: this.since }),
    );
    waitForStored(answer);
    const saved = await answer;
    if (!saved) {
      this.isChanged = true;
      return false;
    }
    this.since = saved.updatedAt;
    if (!this.isChanged) dropDraft(this.noteId);
    const other =
      'This note was changed elsewhere while you wrote. Yours is the note now; the other text is under File ▾ › Earlier versions.';
    const lost = lostWords(saved.lostPictures);
    this.told = savedWords(saved.notFollowing, saved.isOverOther ? other : '', lost);
    if (this.told) useBoard.getState().say(this.told);
    return true;
  }
}
