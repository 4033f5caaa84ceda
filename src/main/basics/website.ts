/**
 * The folder of the account for which a web site runs this core, as `src/shared/shell/site.ts` tells;
 * undefined where Corvane runs on its game master's own computer.
 */
export const accountFolder = (): string | undefined => process.env.CV_FILES_IN || undefined;
