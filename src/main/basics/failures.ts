import { codeOf } from './replaceFile';
import { NoRoom } from './room';

const SENTENCES: [code: RegExp, sentence: string][] = [
  [
    /^(SQLITE_FULL|SQLITE_IOERR_SHMSIZE|ENOSPC|EDQUOT)/,
    'The disk is full, so nothing was changed. Free some space, then try again.',
  ],
  [
    /^(SQLITE_(READONLY|PERM)|EACCES|EPERM|EROFS)/,
    'Corvane may not write in the campaign folder, so nothing was changed. Allow it there, then try again.',
  ],
  [
    /^SQLITE_(IOERR|CANTOPEN)/,
    'The campaign folder can’t be reached, so nothing was changed. Connect its disk, then try again.',
  ],
  [/^SQLITE_CORRUPT/, 'The campaign database is damaged, so nothing was changed. Open a backup.'],
  [
    /^SQLITE_CONSTRAINT_FOREIGNKEY/,
    'Something that this belongs to is gone, so nothing was changed.',
  ],
];

/** A failure of the database in the game master's words; any other stays as it is. */
export function storeFailure(cause: unknown): unknown {
  const code = codeOf(cause);
  const [, sentence] = SENTENCES.find(([pattern]) => pattern.test(code)) ?? [];
  return sentence ? new Error(sentence, { cause }) : cause;
}

export const isDiskFull = (cause: unknown): boolean =>
  /^(SQLITE_FULL|ENOSPC|EDQUOT)$/.test(codeOf(cause));

/** Why a file of the game master was not copied. `into`: " into the campaign". */
export function notCopied(name: string, cause: unknown, into = ''): Error {
  const sentence = isDiskFull(cause)
    ? `The disk is full, so ${name} was not copied${into}.`
    : `${name} could not be copied${into}`;
  return new Error(sentence, { cause });
}

/** Why a copy of the campaign could not be made. */
export function copyFailure(cause: unknown): Error {
  if (cause instanceof NoRoom) return cause;
  const code = codeOf(cause);
  const why = COPY_FAILURES.find(([pattern]) => pattern.test(code))?.[1] ?? String(cause);
  return new Error(`No copy was made: ${why}`, { cause });
}

const COPY_FAILURES: [code: RegExp, why: string][] = [
  [/^(SQLITE_FULL|ENOSPC|EDQUOT)$/, 'the disk is full.'],
  [/^(SQLITE_READONLY|SQLITE_CANTOPEN|EACCES|EPERM|EROFS)/, 'Corvane may not write there.'],
  [/^ENOENT$/, 'a folder that it needs is gone.'],
];

/** A window may still show what another one has taken away. */
export const isGone = (what: string, table: string, id: string): Error =>
  new Error(`${what} is gone. Ctrl Z or Ctrl Y may bring it back.`, {
    cause: `No row ${id} in ${table}`,
  });
