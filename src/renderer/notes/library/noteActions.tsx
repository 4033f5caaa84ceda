import { askConfirm, askName, openDialog } from '@renderer/kit';
import { runJob } from '@renderer/store/jobs';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, query, say, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { ImportedNotes } from '@shared/notes/requests';
import { droppedPaths } from '../droppedPaths';
import { offerCardChanges } from '../import/update/offerCardChanges';
import { notesPlace } from '../notesPlace';
import { savedWords, tellSaved } from '../saveNote';
import { KnownNotesDialog, ReimportDialog } from './ReimportDialog';
import { openDoc } from './useOpenNotes';
import { writeNote } from './writeNote';

/* What can be done with notes, wherever they are listed. */

/** Chosen or dropped files become notes. Those that are there already can get a new version instead. */
export async function importNotes(given?: string[], folder = ''): Promise<void> {
  const paths = given ?? (await query('import:chooseFiles'));
  if (!paths?.length) return;
  const found = await findNotesOf(paths);
  if (!found) return;
  const bringIn = async () => {
    const imported = await runJob('notes:import', { paths, folder });
    if (imported) tellImported(imported);
  };
  if (found.pairs.length === 0) return bringIn();
  openDialog((onClose) => (
    <KnownNotesDialog
      titles={found.pairs.map(({ title }) => title)}
      onClose={onClose}
      onAdd={bringIn}
      onReplace={async () => {
        await replaceNotes(found.pairs);
        const others = paths.filter((path) => !found.pairs.some((pair) => pair.path === path));
        if (others.length > 0) await importNotes(others, folder);
      }}
    />
  ));
}

interface NoteOfFile {
  id: string;
  path: string;
  title: string;
}

/** The notes that came from files with the names of these, and the names of the others. */
async function findNotesOf(
  paths: readonly string[],
): Promise<{ pairs: NoteOfFile[]; missing: string[] } | undefined> {
  const files = paths.map((path) => ({ path, name: path.split(/[/\\]/).at(-1)! }));
  const names = files.map(({ name }) => name);
  const docs = await query('notedoc:named', { names });
  if (!docs) return;
  const docOf = (name: string) =>
    docs.find(({ originalName }) => originalName.toLowerCase() === name.toLowerCase());
  return {
    pairs: files.flatMap(({ path, name }) => {
      const doc = docOf(name);
      return doc ? [{ id: doc.id, path, title: doc.title }] : [];
    }),
    missing: names.filter((name) => !docOf(name)),
  };
}

async function replaceNotes(pairs: readonly NoteOfFile[]): Promise<void> {
  const { refresh } = useWindow.getState();
  const replaced = await runJob('notedoc:replaceFiles', {
    pairs: pairs.map(({ id, path }) => ({ id, path })),
  });
  if (!replaced) return;
  await refresh();
  tellSaved(
    replaced.notFollowing,
    `Re-imported ${counted(replaced.count, 'note')}. The old versions are under Earlier versions.`,
  );
}

export function tellImported({ ids, refused, warnings }: ImportedNotes): void {
  if (ids.length > 0 && ids[0]) openDoc(ids[0]);
  const told = [
    ids.length > 0 && `${counted(ids.length, 'note')} imported.`,
    ...warnings,
    ...refused,
  ];
  if (ids.length > 0 || refused.length > 0) say(told.filter(Boolean).join(' '), refused.length > 0);
}

/** Files dropped on the list become notes in that folder. */
export async function importDropped(files: readonly File[], folder: string): Promise<void> {
  const paths = await droppedPaths(files);
  if (paths.length > 0) await importNotes(paths, folder);
}

export function askNewNote(folder = ''): void {
  const inFolder = folder && ` in ${folder.split('/').at(-1)}`;
  askName({
    title: `New note${inFolder}`,
    label: 'Note title',
    value: '',
    maxLength: 200,
    onDone: (title) => writeNote(() => act('notedoc:create', { title, folder })),
  });
}

/** The same from another screen. */
export async function newNote(): Promise<void> {
  await notesPlace.goTo({ tab: 'notes' });
  askNewNote();
}

/** One after the other: each can be taken back by itself. */
export async function removeNotes(ids: readonly string[]): Promise<void> {
  // Else what is being written on one is stored afterwards, and undo takes back only that.
  if (!(await saveTypedTexts())) return;
  for (const id of ids) {
    if ((await act('notedoc:setStatus', { id, status: 'defunct' })) === undefined) return;
  }
  say(ids.length === 1 ? 'Note moved to History.' : `${ids.length} notes moved to History.`);
}

export async function deleteFolder(path: string, notes: number): Promise<void> {
  if (notes > 0) {
    const [them, go] = notes === 1 ? ['the note', 'It goes'] : [`the ${notes} notes`, 'They go'];
    const isSure = await askConfirm(
      `Delete the folder ${path.split('/').at(-1)}`,
      `Also delete ${them} in this folder? ${go} to History.`,
      `Delete folder and ${notes === 1 ? 'note' : `${notes} notes`}`,
      true,
    );
    if (!isSure) return;
  }
  await act('notes:folder', { action: 'delete', path });
}

export async function openInWord(id: string, isWord: boolean): Promise<void> {
  if (!(await saveTypedTexts())) return;
  if ((await query('notedoc:openInWord', { id })) === undefined || !isWord) return;
  say('Opened in Word. Save there; when you come back, Corvane offers to bring the changes in.');
}

export async function saveNoteCopy(id: string): Promise<void> {
  if (!(await saveTypedTexts())) return;
  const path = await query('notedoc:saveCopy', { id });
  if (path) say(`Saved ${path}`);
}

export async function reimportNote(id: string): Promise<void> {
  const changes = await runJob('notedoc:reimport', { id });
  if (!changes) return;
  await useWindow.getState().refresh();
  const { changed, notFollowing } = changes;
  const told = savedWords(notFollowing, 'Re-imported.', changedWords(changed.length));
  await offerCardChanges(id, changed, told);
}

/** Each chosen file replaces the note that came from a file of its name. */
export async function reimportNotes(): Promise<void> {
  const paths = await query('import:chooseFiles');
  const found = paths?.length ? await findNotesOf(paths) : undefined;
  if (!found) return;
  openDialog((onClose) => (
    <ReimportDialog
      titles={found.pairs.map(({ title }) => title)}
      missing={found.missing}
      onClose={onClose}
      onContinue={() => void replaceNotes(found.pairs)}
    />
  ));
}

/** Makes what was saved in Word the note's new version. */
export async function bringInChanges(id: string): Promise<void> {
  const changes = await act('notedoc:takeEdit', { id });
  if (!changes) return;
  openDoc(id);
  const { changed, notFollowing } = changes;
  await offerCardChanges(id, changed, savedWords(notFollowing, changedWords(changed.length)));
}

const changedWords = (count: number): string =>
  count === 0 ? 'No new words in it.' : `${counted(count, 'changed part')} brought in.`;
