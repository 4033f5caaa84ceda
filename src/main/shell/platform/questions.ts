import { randomUUID } from 'node:crypto';
import {
  type Answers,
  type Asked,
  answers,
  type QuestionName,
  type Questions,
} from '@shared/shell/questions';
import { misfitText } from '../misfitText';
import type { Pages } from '../pages';

interface Waiting {
  windowId: string;
  about: QuestionName;
  answer: (value: unknown) => void;
}

/** Asks windows something and waits for what the game master answers there. */
export class WindowQuestions {
  readonly #waiting = new Map<string, Waiting>();

  constructor(private readonly pages: Pages) {
    pages.on('closed', ({ id }) => this.#windowGone(id));
  }

  /** Null when nothing was chosen, and when the window was closed without an answer. */
  ask<Name extends QuestionName>(
    windowId: string,
    about: Name,
    question: Questions[Name],
  ): Promise<Answers[Name] | null> {
    const id = randomUUID();
    return new Promise((resolve) => {
      const answer = (value: unknown) => {
        this.#waiting.delete(id);
        resolve(value as Answers[Name] | null);
      };
      this.#waiting.set(id, { windowId, about, answer });
      this.pages.send('ask', { id, about, question } as Asked, { page: windowId });
    });
  }

  isAsking(about: QuestionName): boolean {
    return [...this.#waiting.values()].some((waiting) => waiting.about === about);
  }

  /** An answer that comes too late, or twice, changes nothing. */
  answer(windowId: string, id: string, value: unknown): void {
    const waiting = this.#waiting.get(id);
    if (waiting?.windowId !== windowId) return;
    const read = answers[waiting.about].nullable().safeParse(value);
    if (!read.success) throw new Error(misfitText(read.error));
    waiting.answer(read.data);
  }

  #windowGone(windowId: string): void {
    for (const waiting of this.#waiting.values()) {
      if (waiting.windowId === windowId) waiting.answer(null);
    }
  }
}
