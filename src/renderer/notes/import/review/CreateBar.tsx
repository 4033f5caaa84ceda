import { Button, useOnce } from '@renderer/kit';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { ImportDraft } from '@shared/notes/import/draft';
import { notesPlace } from '../../notesPlace';
import { leaveDraft } from '../openImport';
import { chosenOf } from './proposals';
import { saveReview } from './reviewStore';

/** What will be made of it, and the step that makes it. */
export function CreateBar({ draft }: { draft: ImportDraft }) {
  const { cards, merges, storylines, links, answers } = chosenOf(draft);
  const from = notesPlace.use((place) => place.draftFrom);
  const [create, isCreating] = useOnce(async () => {
    if (!(await saveTypedTexts()) || !(await saveReview())) return;
    const { goTo } = useWindow.getState();
    const made = await act('import:commit', { id: draft.id });
    if (!made) return;
    const { created, merged } = made;
    const rest = `${counted(made.storylines, 'storyline')}, ${counted(made.links, 'link')}`;
    say(`Created ${counted(created, 'card')}, merged ${merged}, ${rest}.`);
    await leaveDraft('notes');
    await goTo('board');
  });
  if (draft.status !== 'open') return null;
  const more = [
    counted(storylines, 'storyline'),
    counted(links, 'link'),
    answers > 0 && `${counted(answers, 'answer')} to notes`,
  ];
  return (
    <footer className="import-create">
      <p>
        <b>
          {counted(cards, 'new card')}, {counted(merges, 'merge')}
        </b>
        {more.filter(Boolean).join(', ')}
      </p>
      <Button onClick={() => void leaveDraft(from)}>Save for later</Button>
      <Button
        look="main"
        disabled={isCreating || cards + merges + storylines + links === 0}
        onClick={() => void create()}
      >
        Create selected
      </Button>
    </footer>
  );
}
