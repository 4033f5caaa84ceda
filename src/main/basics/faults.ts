import { z } from 'zod';
import { isDiskFull, storeFailure } from './failures';
import { codeOf } from './replaceFile';

/** What the program's own mistakes are thrown as. Nobody writes sentences for game masters in these. */
const FAULTS = [TypeError, RangeError, ReferenceError, SyntaxError, z.core.$ZodError, z.ZodError];

/** What the game master is told of a failure. Anything can be thrown, an empty error and a text among them. */
export function sentenceOf(failure: unknown, name: string): string {
  const isOfStore = codeOf(failure).startsWith('SQLITE_');
  const thrown = isOfStore ? storeFailure(failure) : failure;
  if (FAULTS.some((Fault) => thrown instanceof Fault) || codeOf(thrown).startsWith('SQLITE_')) {
    return 'Something went wrong here; it is in the error log';
  }
  if (isDiskFull(thrown)) return 'The disk is full. Free some space, then try again.';
  const said = thrown instanceof Error ? thrown.message : thrown;
  return typeof said === 'string' && said.trim() ? said : `${name} failed and gave no reason`;
}
