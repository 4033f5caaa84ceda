import { AskReceipt } from '@renderer/ai/AskReceipt';
import { Button, Dialog, DialogFoot, JobProgress, useOnce } from '@renderer/kit';
import { runJob, useJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import { say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { shortened } from '@shared/basics/shortened';
import { linesSize } from '@shared/notes/import/notesCost';
import { useEffect, useRef } from 'react';
import { openImportDraft } from '../openImport';

const FEW = 6;
const LINE_CHARS = 160;

interface UpdateCardsDialogProps {
  /** The note. */
  id: string;
  lines: readonly string[];
  /** All of the note is read, not only what is new. */
  isWhole: boolean;
  onClose: () => void;
}

/** An AI reads lines of a note, and proposes what they change on the cards. */
export function UpdateCardsDialog({ id, lines, isWhole, onClose }: UpdateCardsDialogProps) {
  const asked = useAnswer('ai:asked', { kind: 'text' });
  const job = useJob('notedoc:updateCards', id);
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  const [read, isReading] = useOnce(async () => {
    const result = await runJob('notedoc:updateCards', { id, lines: [...lines] });
    if (!result) return;
    const show = () => openImportDraft(result.draftId, 'notes');
    if (!isOpen.current) {
      const action = { label: 'Show', run: () => void show() };
      say('Your note was read for card changes.', false, action);
      return;
    }
    onClose();
    await show();
  });
  const [them, are] = lines.length === 1 ? ['part', 'is'] : ['parts', 'are'];
  return (
    <Dialog
      open
      title={isWhole ? 'Read this note again?' : 'Notes changed: update cards?'}
      kind="update-cards"
      onClose={onClose}
    >
      <p>
        {isWhole
          ? 'Your AI service can read the whole note again'
          : `${lines.length} ${them} of this note changed or ${are} new. Your AI service can read just those`}{' '}
        and propose changes to your cards: new cards, and details for the ones you have.
      </p>
      <ul className="changed-lines">
        {lines.slice(0, FEW).map((line, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same line can stand there twice
          <li key={at}>{shortened(line, LINE_CHARS)}</li>
        ))}
      </ul>
      {lines.length > FEW && <p className="hint">and {lines.length - FEW} more</p>}
      <AskReceipt what={counted(lines.length, 'line')} size={linesSize(lines)} />
      <p className="hint">
        You review every proposal side by side with the card it would change; nothing changes until
        you approve.
      </p>
      {job?.state === 'running' && <JobProgress job={job} />}
      <DialogFoot>
        <Button onClick={onClose}>Not now</Button>
        <Button look="main" disabled={isReading || !asked} onClick={() => void read()}>
          {isReading ? 'Reading…' : 'Yes, propose card changes'}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
