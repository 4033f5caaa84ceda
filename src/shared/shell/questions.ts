import { z } from 'zod';
import { FileChoice, type FileQuestion } from './fileDialog';

/** What the core can ask of a window, and wait for. */
export interface Questions {
  /** Let the game master choose files or a folder. */
  files: FileQuestion;
  /** Put this on the clipboard. Pictures are PNG in Base64. */
  copy: { png?: string; text?: string; html?: string };
}

export type QuestionName = keyof Questions;

/** How a window answers. It answers null when nothing was chosen. */
export const answers = {
  files: FileChoice,
  copy: z.object({ failure: z.string().nullable() }),
} satisfies Record<QuestionName, z.ZodType>;

export type Answers = { [Name in QuestionName]: z.output<(typeof answers)[Name]> };

/** A question on its way to a window; "window:answer" brings back the answer under its id. */
export type Asked = {
  [Name in QuestionName]: { id: string; about: Name; question: Questions[Name] };
}[QuestionName];
