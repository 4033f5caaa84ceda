import { openDialog } from '@renderer/kit';
import { runJob } from '@renderer/store/jobs';
import { query, say, useWindow } from '@renderer/store/useWindow';
import type { EntityView } from '@shared/cards/cards';
import { normName } from '@shared/cards/normName';
import { MOST_SHEET_FILES } from '@shared/stats/aiRequests';
import { CharSheetDialog, type CharSheetStart } from './CharSheetDialog';

export const IMPORT_SHEET = 'Import a character sheet…';
export const SHEET_FILES =
  'PDF (also fillable sheets, and those of online character builders), pictures, Word or text';
export const SHEET_HINT = `${SHEET_FILES}: an AI makes a character card of it, which you review`;

/** Opens "Make a character card": files to tick, then what an AI read in them. */
export const openCharSheet = (start: CharSheetStart): void =>
  openDialog((onClose) => <CharSheetDialog {...start} onClose={onClose} />);

/** Chosen files become notes, and are then read for this card or, with null, for a new one. */
export async function importCharSheet(entityId: string | null = null): Promise<void> {
  const { refresh } = useWindow.getState();
  const paths = await query('charsheet:chooseFiles');
  const imported = paths?.length ? await runJob('notes:import', { paths }) : null;
  if (!imported) return;
  if (imported.refused.length > 0) say(imported.refused.join(' '), true);
  if (imported.ids.length === 0) return;
  await refresh();
  openCharSheet({ entityId, docIds: imported.ids });
}

/** With the notes that are named like the card; without any notes, files are chosen first. */
export async function readSheetAgain({ id, name }: Pick<EntityView, 'id' | 'name'>): Promise<void> {
  const notes = await query('notes:screen');
  if (!notes) return;
  if (notes.docs.length === 0) return importCharSheet(id);
  const wordsOf = (text: string) => normName(text).split(' ');
  const [first = ''] = wordsOf(name);
  const named = notes.docs.filter(({ title }) => wordsOf(title).includes(first));
  openCharSheet({
    entityId: id,
    docIds: named.slice(0, MOST_SHEET_FILES).map(({ id }) => id),
  });
}
