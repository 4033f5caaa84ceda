import { z } from 'zod';

/** How the schema of a request tells such a path from any other text. */
export const FILE_PATH = 'file path';

/** Answers where a path leads. Fails with a sentence where it isn't for whoever asks. */
type PathRule = (path: string) => string;

let rule: PathRule = (path) => path;

/**
 * On a website anybody can ask for anything, so its core lays down which paths are an account's own,
 * once, before the first request.
 */
export function setPathRule(next: PathRule): void {
  rule = next;
}

/** For a path that is made of a given one: whether that is still open to whoever gave it. */
export const ownPath = (path: string): string => rule(path);

/**
 * The path of a file or folder on this computer. Every request that takes one declares it with this,
 * so no handler sees any other path. Those of a campaign's own files are none: they begin in its folder.
 */
export const FilePath = z
  .string()
  .min(1)
  .max(4000)
  .transform((path, context) => {
    try {
      return rule(path);
    } catch (refusal) {
      context.addIssue((refusal as Error).message);
      return z.NEVER;
    }
  })
  .meta({ format: FILE_PATH });
