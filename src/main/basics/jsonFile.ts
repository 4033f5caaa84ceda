import { readFileSync, renameSync } from 'node:fs';
import type { z } from 'zod';
import { logError } from './errorLog';
import { NewestWriting } from './newestWriting';
import { codeOf, replaceFile } from './replaceFile';

/**
 * A small JSON file of the per-user folder. It is read once and then held here, so two quick changes
 * never undo each other. One that can't be read is set aside under another name, and the defaults
 * take its place.
 */
export class JsonFile<Schema extends z.ZodType> {
  #value: z.output<Schema>;
  readonly #writing = new NewestWriting(() =>
    replaceFile(this.path, `${JSON.stringify(this.#value, null, 2)}\n`),
  );

  constructor(
    readonly path: string,
    schema: Schema,
  ) {
    this.#value = readOr(path, schema);
  }

  get value(): z.output<Schema> {
    return this.#value;
  }

  /** Ends when every change so far is on the disk, or could not be written. */
  written(): Promise<void> {
    return this.#writing.over();
  }

  /** The change holds at once; the promise ends when it is on the disk. */
  change(edit: (value: z.output<Schema>) => z.output<Schema>): Promise<void> {
    this.#value = edit(this.#value);
    return this.#writing.start();
  }
}

function readOr<Schema extends z.ZodType>(path: string, schema: Schema): z.output<Schema> {
  try {
    return schema.parse(JSON.parse(readFileSync(path, 'utf8')));
  } catch (failure) {
    if (codeOf(failure) !== 'ENOENT') setAside(path, failure);
    return schema.parse({});
  }
}

/** Keeps a file that can't be read under another name. */
export function setAside(path: string, failure: unknown): void {
  const time = new Date().toISOString().slice(0, 19).replaceAll(':', '-');
  const aside = path.replace(/(\.\w+)?$/, `.damaged-${time}$1`);
  logError(`reading ${path}, now kept as ${aside}`, failure);
  try {
    renameSync(path, aside);
  } catch (cause) {
    logError(`setting ${path} aside`, cause);
  }
}
