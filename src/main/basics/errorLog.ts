import { appendFileSync, mkdirSync, renameSync, statSync } from 'node:fs';
import { join } from 'node:path';

const MAX_BYTES = 1_000_000;

let folder: string | null = null;
const secrets = new Set<string>();

/** From now on failures are written to `corvane.log` in this folder; the folder is made. */
export function openErrorLog(logs: string): void {
  folder = logs;
}

/** The folder of the log, once it is open. */
export const errorLogFolder = (): string | null => folder;

/** Writes one entry. `where` is the request's channel, or what was being done. Never fails. */
export function logError(where: string, error: unknown): void {
  const entry = withoutSecrets(`${new Date().toISOString()} [${where}] ${describe(error)}\n`);
  try {
    if (!folder) throw new Error('The log is not open yet');
    mkdirSync(folder, { recursive: true });
    const file = join(folder, 'corvane.log');
    if (sizeOf(file) > MAX_BYTES) renameSync(file, join(folder, 'corvane.old.log'));
    appendFileSync(file, entry);
  } catch {
    // A full disk must not turn one failure into two.
    console.error(entry);
  }
}

/** A key or password that no log entry may show, wherever in a message it turns up. */
export function keepOutOfLog(secret: string): void {
  if (secret === '') return;
  secrets.add(secret);
  secrets.add(encodeURIComponent(secret));
}

function withoutSecrets(text: string): string {
  let clean = text;
  for (const secret of secrets) clean = clean.replaceAll(secret, '(secret)');
  return clean;
}

function describe(error: unknown): string {
  try {
    if (!(error instanceof Error)) return String(error);
    const cause = error.cause === undefined ? '' : `\n  because: ${describe(error.cause)}`;
    return `${error.stack || error.message}${cause}`;
  } catch {
    return 'a failure that cannot be put into words';
  }
}

function sizeOf(file: string): number {
  return statSync(file, { throwIfNoEntry: false })?.size ?? 0;
}
