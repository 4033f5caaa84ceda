import { Button } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { DraftSummary } from '@shared/notes/import/requests';
import { notesPlace } from '../../notesPlace';

/** What was read before, also what has been created already. */
export function EarlierImports() {
  const drafts = useAnswer('import:drafts');
  return (
    <section className="import-old" aria-label="Earlier imports">
      <h2 className="section">Earlier imports</h2>
      {drafts?.length === 0 && (
        <p className="hint">What an AI has read stays here until you create it or put it aside.</p>
      )}
      <ul>
        {drafts?.map((draft) => (
          <Earlier key={draft.id} draft={draft} />
        ))}
      </ul>
    </section>
  );
}

function Earlier({ draft }: { draft: DraftSummary }) {
  const { id, title, createdAt, status, cards, openQuestions } = draft;
  const setStatus = (status: 'open' | 'discarded') => act('import:setStatus', { id, status });
  const open = () => notesPlace.set({ draftId: id, draftFrom: 'import' });
  const openAgain = async () => {
    if ((await setStatus('open')) !== undefined) open();
  };
  const putAside = async () => {
    if ((await setStatus('discarded')) === undefined) return;
    const bringBack = { label: 'Bring it back', run: () => void setStatus('open') };
    say(`Put aside: ${title}`, false, bringBack);
  };
  const isCreated = status === 'committed';
  const about = [
    new Date(createdAt).toLocaleDateString('en-GB', { day: 'numeric', month: 'long' }),
    counted(cards, 'card'),
    openQuestions > 0 && counted(openQuestions, 'open question'),
    isCreated && 'created',
  ];
  return (
    <li>
      <div>
        <Button look="link" onClick={open}>
          {title}
        </Button>
        <span>{about.filter(Boolean).join(' · ')}</span>
      </div>
      {isCreated ? (
        <Button
          title="If the import was reversed, open it again to change and create it"
          aria-label={`Open ${title} again`}
          onClick={() => void openAgain()}
        >
          Open again
        </Button>
      ) : (
        <Button
          aria-label={`Put ${title} aside`}
          // Another one comes up where this one was.
          onClick={({ detail }) => detail < 2 && void putAside()}
        >
          Put aside
        </Button>
      )}
    </li>
  );
}
