import { Candle } from '@renderer/calendar/Candle';
import { Button, Dialog, JobProgress } from '@renderer/kit';
import { useJob } from '@renderer/store/jobs';
import { IS_WEB } from '@renderer/store/site';
import { query } from '@renderer/store/useWindow';
import type { JobKind } from '@shared/jobs/kinds';
import type { CSSProperties, ReactNode } from 'react';

interface ExportDialogProps {
  title: string;
  /** A book lies open, which takes more room. */
  isBook?: boolean;
  /** Tells the job that makes it. */
  job: JobKind;
  /** The main button: its words, what it does, and whether that is possible. */
  save: { label: string; busyLabel: string; run: () => void; isBusy: boolean; disabled: boolean };
  /** What is taken out. */
  choices: ReactNode;
  /** How wide the things on the table are together; they shrink with the window. */
  tablePx: number;
  showsFolder?: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** What to take out of Corvane on the left; on the table, how it will be. */
export function ExportDialog({
  title,
  isBook = false,
  job: kind,
  save,
  choices,
  tablePx,
  showsFolder = true,
  onClose,
  children,
}: ExportDialogProps) {
  const job = useJob(kind);
  // One writes in a book: in a form, Esc and × ask before they throw that away.
  const Choices = isBook ? 'form' : 'div';
  return (
    <Dialog open wide kind={isBook ? 'export-book' : 'export'} title={title} onClose={onClose}>
      <div className="export-body">
        <Choices className="export-choices">{choices}</Choices>
        <div className="export-table on-table">
          <div className="export-fit" style={{ '--w': `${tablePx}px` } as CSSProperties}>
            {children}
          </div>
        </div>
      </div>
      <footer className="export-foot">
        {showsFolder && !IS_WEB && (
          <Button look="link" onClick={() => void query('campaign:openFolder', { sub: 'exports' })}>
            Open saved files folder
          </Button>
        )}
        <span className="grow">
          {save.isBusy && job?.state === 'running' && <JobProgress job={job} />}
        </span>
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" disabled={save.isBusy || save.disabled} onClick={save.run}>
          {save.isBusy ? save.busyLabel : save.label}
        </Button>
      </footer>
    </Dialog>
  );
}

export const TableCandle = () => <Candle className="export-candle" />;
