import { AskReceipt } from '@renderer/ai/AskReceipt';
import { Button, JobProgress, useOnce } from '@renderer/kit';
import { runJob, useJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import { say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { ImportDraft } from '@shared/notes/import/draft';
import { linesSize } from '@shared/notes/import/notesCost';
import { openImportDraft } from '../openImport';
import { useReview } from './reviewStore';

/** The parts of the notes of which no answer could be used: what was answered, and the way to ask again. */
export function Unread({ draft: { id, unread, cards } }: { draft: ImportDraft }) {
  const asked = useAnswer('ai:asked', { kind: 'text' });
  const job = useJob('import:again', id);
  const [again, isAsking] = useOnce(async () => {
    const read = await runJob('import:again', { id });
    if (!read) return;
    const show = () => openImportDraft(read.draftId);
    if (useReview.getState().draft?.id === id) return show();
    const action = { label: 'Show', run: () => void show() };
    say('Your notes were read again.', false, action);
  });
  if (unread.length === 0) return null;
  const replies = unread.filter(({ reply }) => reply);
  const what = counted(unread.length, 'part');
  const isReading = isAsking || job?.state === 'running';
  return (
    <section className="import-unread on-paper" aria-label="What could not be read">
      <h3>
        {replies.length > 0 ? 'The AI’s answer can’t be read' : 'The AI gave no answer'}
        {cards.length > 0 && ` for ${what} of your notes`}
      </h3>
      <p>{unread[0]!.why}</p>
      {replies.length > 0 && (
        <details>
          <summary>What it answered</summary>
          {replies.map(({ file, locator, reply }) => (
            <pre key={`${file} ${locator}`}>{reply}</pre>
          ))}
        </details>
      )}
      <AskReceipt what={what} size={linesSize(unread.map(({ text }) => text))} />
      {job?.state === 'running' && <JobProgress job={job} />}
      <Button look="main" disabled={!asked || isReading} onClick={() => void again()}>
        {isReading ? 'Reading…' : 'Try again'}
      </Button>
    </section>
  );
}
