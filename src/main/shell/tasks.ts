import type { Thread } from '@main/jobs/thread';

/**
 * What runs in worker threads. A task is a function of its input, and of the thread where it has
 * something to tell on its way (see `thread.ts`). It's loaded in the worker alone.
 */
export const tasks = {
  'notes:read': async () => (await import('@main/notes/files/readNotes')).readNotes,
  'notes:write': async () => (await import('@main/notes/files/docxWriter')).writeDocxOf,
  'notes:check': async () => (await import('@main/notes/files/readNotes')).checkNotesFiles,
  'notes:recognise': async () =>
    (await import('@main/notes/files/scans/recognisePages')).recognisePages,
  'notes:drawHardPage': async () =>
    (await import('@main/notes/files/scans/hardPages')).drawHardPage,
  'notes:keepHardPage': async () =>
    (await import('@main/notes/files/scans/hardPages')).keepHardPage,
  'notes:preview': async () => (await import('@main/notes/import/readFiles')).previewFiles,
  'notes:parts': async () => (await import('@main/notes/import/readFiles')).readFileParts,
  'store:zip': async () => (await import('@main/store/packZip')).packZip,
  'rulebooks:library': async () => (await import('@main/rulebooks/books/libraryFile')).readLibrary,
  'rulebooks:lookAt': async () => (await import('@main/rulebooks/handbook/bookFiles')).lookAtBooks,
  'rulebooks:readPdf': async () => (await import('@main/rulebooks/handbook/bookFiles')).readPdfBook,
  'rulebooks:lookAtJson': async () => (await import('@main/rulebooks/import/jsonFiles')).lookAtJson,
  'rulebooks:readJson': async () => (await import('@main/rulebooks/import/jsonFiles')).readJson,
  'rulebooks:planBook': async () => (await import('@main/rulebooks/entries/planBook')).planBook,
  'rulebooks:readFree': async () => (await import('@main/rulebooks/entries/planBook')).readFree,
  'rulebooks:drawStatBlock': async () =>
    (await import('@main/rulebooks/scans/statBlockPicture')).drawStatBlock,
  'worlds:make': async () => (await import('@main/worlds/makeWorld')).makeWorld,
};

type Tasks = typeof tasks;
export type TaskName = keyof Tasks;

type Task<Name extends TaskName> = Awaited<ReturnType<Tasks[Name]>>;
export type TaskInput<Name extends TaskName> = Parameters<Task<Name>>[0];
export type TaskOutput<Name extends TaskName> = Awaited<ReturnType<Task<Name>>>;
/** The pieces that it hands over before it ends. */
export type TaskPiece<Name extends TaskName> =
  Parameters<Task<Name>> extends [unknown, Thread<infer Piece>] ? Piece : never;
