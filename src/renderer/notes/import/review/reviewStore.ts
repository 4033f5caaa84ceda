import { campaignStore } from '@renderer/store/stores';
import { storeBeforeLeaving, waitForStored } from '@renderer/store/unsavedTexts';
import { query } from '@renderer/store/useWindow';
import type { ImportDraft } from '@shared/notes/import/draft';

/** What is looked through: each has its own list. */
export type Part = 'cards' | 'storylines' | 'links' | 'questions';

interface Review {
  draft: ImportDraft | null;
  part: Part;
  /** What is open of each list; without an entry, its first. */
  open: Partial<Record<Part, string>>;
  onlyInferred: boolean;
}

const CLOSED: Review = { draft: null, part: 'cards', open: {}, onlyInferred: false };

/** The draft that this window looks through. */
export const useReview = campaignStore<Review>(() => CLOSED);

/** So long after a change the draft is saved. */
const SAVE_MS = 500;
let timer: ReturnType<typeof setTimeout> | undefined;
/** The proposals that were changed here since then. */
let changed = new Set<string>();
let endWaiting = () => {};

export async function openReview(id: string): Promise<boolean> {
  if (useReview.getState().draft?.id === id) return true;
  await saveReview();
  const draft = await query('import:draft', { id });
  if (draft) useReview.setState({ ...CLOSED, draft }, true);
  return draft !== undefined;
}

export async function closeReview(): Promise<void> {
  await saveReview();
  useReview.setState(CLOSED, true);
}

/** Changes a proposal in the newest draft, and saves that soon. */
function changeDraft(id: string, change: (draft: ImportDraft) => Partial<ImportDraft>): void {
  const { draft } = useReview.getState();
  if (draft?.status !== 'open') return;
  useReview.setState({ draft: { ...draft, ...change(draft) } });
  changed.add(id);
  clearTimeout(timer);
  endWaiting();
  endWaiting = storeBeforeLeaving(() => void saveReview());
  timer = setTimeout(() => void saveReview(), SAVE_MS);
}

type Item<List extends Part> = ImportDraft[List][number];

/** Changes one of the proposals; the others stay the same objects, and aren't drawn again. */
export function changeItem<List extends Part>(
  list: List,
  id: string,
  change: Partial<Item<List>> | ((newest: Item<List>) => Partial<Item<List>>),
): void {
  changeDraft(id, (draft) => {
    const items = draft[list] as Item<List>[];
    const withChange = (item: Item<List>) => ({
      ...item,
      ...(typeof change === 'function' ? change(item) : change),
    });
    return { [list]: items.map((item) => (item.id === id ? withChange(item) : item)) };
  });
}

/** Saves what has changed since the last time. Answers whether all of it is stored. */
export async function saveReview(): Promise<boolean> {
  clearTimeout(timer);
  const { draft } = useReview.getState();
  if (changed.size === 0 || !draft) return true;
  const sent = changed;
  changed = new Set();
  endWaiting();
  const saving = query('import:save', { draft, changed: [...sent] });
  waitForStored(saving);
  if ((await saving) !== undefined) return true;
  changed = new Set([...sent, ...changed]); // the next change tries again, and so does leaving
  return false;
}
