import { Button, DialogFoot, Progress, useOnce } from '@renderer/kit';
import { leftText } from '@renderer/kit/signs/JobProgress';
import { stopJob, useJobs } from '@renderer/store/jobs';
import { act, query } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import type { OpenRead, ReadQuestion, ReadStatus } from '@shared/rulebooks/bookReads';
import { costWords, spentWords } from '@shared/rulebooks/readCosts';
import { BookCover } from '../BookCover';
import { ProgressStep } from './ProgressStep';
import { ReadBy, ReadEdge } from './ReadEdge';

interface ReadingStepProps {
  /** The read, as long as it runs. */
  jobId: string | null;
  books: readonly OpenRead[];
}

/** The books that an AI reads: how far each is, what it has cost, and what it wants to know. */
export function ReadingStep({ jobId, books }: ReadingStepProps) {
  return (
    <div className="rb-say">
      {/* What is still looked into has no figures yet. */}
      {jobId && !books.some((book) => book.jobId) && <ProgressStep doing={{ jobId }} />}
      {books.map((book) => (
        <OpenBook key={book.id} book={book} />
      ))}
      {books.length > 0 && (
        <DialogFoot
          left={
            <span className="muted">
              Close this window if you like. {jobId ? 'The book is read on.' : 'The book waits.'}
            </span>
          }
        >
          {null}
        </DialogFoot>
      )}
    </div>
  );
}

function OpenBook({ book }: { book: OpenRead }) {
  const { name, length, step, steps, stripes, spent, unit, estimate, question, jobId } = book;
  const job = useJobs((jobs) => jobs.find(({ id }) => id === jobId));
  return (
    <>
      <div className="rb-top rb-plan on-table">
        <BookCover name={name}>{length}</BookCover>
        <div>
          <h3>
            {withCommas(step)} of {withCommas(steps)} read
            {question && <span> and a question</span>}
          </h3>
          <ReadEdge stripes={stripes} />
          <ReadBy status={book}>
            Used <b>{spentWords(spent, unit)}</b> of about {costWords(estimate, unit).main}
          </ReadBy>
        </div>
      </div>
      {question && <Question status={book} question={question} />}
      {job && (
        <Progress
          part={step / Math.max(steps, 1)}
          left={[
            job.leftMs !== null && leftText(job.leftMs),
            'What is being read when you stop is kept: it is paid for.',
          ]
            .filter(Boolean)
            .join(' · ')}
          onStop={job.isStopping ? undefined : () => stopJob(job.id)}
        >
          {job.text}
        </Progress>
      )}
    </>
  );
}

interface QuestionProps {
  status: ReadStatus;
  question: ReadQuestion;
}

function Question({ status: { id, unit }, question }: QuestionProps) {
  const { kind, text, estimate, cheaper } = question;
  const [goOn, isGoing] = useOnce((cheaper: boolean) =>
    query('homebrew:continue', { id, cheaper }),
  );
  const [stop, isStopping] = useOnce(() => act('homebrew:keep', { id }));
  const isBusy = isGoing || isStopping;
  const inAll = (range: readonly [number, number]) => `${costWords(range, unit).main} in all`;
  return (
    <section className="rb-ask" aria-label="Before it goes on">
      <h4 className="field-label">✦ Before it goes on</h4>
      <p role="status">{text}</p>
      <div className="rb-ways">
        <Button look="main" autoFocus disabled={isBusy} onClick={() => void goOn(false)}>
          <b>{kind === 'limit' ? 'Continue' : 'Keep going'}</b>
          <span>{estimate ? inAll(estimate) : 'Where it stopped'}</span>
        </Button>
        {cheaper && (
          <Button
            title="Leave the rules parts out"
            disabled={isBusy}
            onClick={() => void goOn(true)}
          >
            <b>No rules parts</b>
            <span>{inAll(cheaper)}</span>
          </Button>
        )}
        <Button disabled={isBusy} onClick={() => void stop()}>
          <b>Stop</b>
          <span>What was read is kept</span>
        </Button>
      </div>
    </section>
  );
}
