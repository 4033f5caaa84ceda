import { openAiServices } from '@renderer/ai/openAiServices';
import { Button, Field, JobProgress, openDialog, useOnce } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import { takeResult, useJobs } from '@renderer/store/jobs';
import { campaignStore } from '@renderer/store/stores';
import { useAnswer } from '@renderer/store/useAnswer';
import { fmtRange } from '@shared/ai/prices';
import { counted } from '@shared/basics/counted';
import { notesCost } from '@shared/notes/import/notesCost';
import type { KnownFile } from '@shared/notes/import/requests';
import { useEffect, useState } from 'react';
import { importNotes } from '../../library/noteActions';
import { notesPlace } from '../../notesPlace';
import { KnownFilesDialog } from './KnownFilesDialog';
import { type ChosenFile, type ChosenFiles, isUsable } from './useChosenFiles';

/** The jobs that this window has started: what comes of them opens here. */
const useStarted = campaignStore<readonly string[]>(() => []);

/** Who reads the files, what it costs, and the button that sends them. */
export function ReadThem({ files, looking }: Pick<ChosenFiles, 'files' | 'looking'>) {
  const usable = files.filter(isUsable);
  const [title, setTitle] = useState('');
  const [failure, setFailure] = useState<string>();
  const jobs = useJobs((all) => all);
  const reading = jobs.filter(({ kind, state }) => kind === 'import:read' && state === 'running');
  const started = useStarted();
  const isReading = reading.some(({ id }) => started.includes(id));
  const asked = useAnswer('ai:asked', { kind: 'text' });

  const ended = jobs.find(({ id, state }) => started.includes(id) && state !== 'running');
  useEffect(() => {
    if (!ended) return;
    useStarted.setState((ids) => ids.filter((id) => id !== ended.id), true);
    if (ended.state === 'failed') setFailure(ended.text);
    void takeResult<'import:read'>(ended.id).then((read) => {
      if (read) notesPlace.set({ draftId: read.draftId, draftFrom: 'import' });
    });
  }, [ended]);

  const send = async (sent: readonly ChosenFile[], replace: Record<string, string> = {}) => {
    if (sent.length === 0) return;
    setFailure(undefined);
    try {
      const { jobId } = await callChannel('import:read', {
        paths: sent.map(({ path }) => path),
        title,
        replace,
        keepAi: sent.filter(({ keepAi }) => keepAi).map(({ path }) => path),
      });
      useStarted.setState((ids) => [...ids, jobId], true);
    } catch (refusal) {
      setFailure((refusal as Error).message);
    }
  };
  const [read, isAsking] = useOnce(async () => {
    const known = await findKnown(usable);
    if (known.length === 0) return send(usable);
    const others = usable.filter(({ path }) => !known.some((file) => file.path === path));
    openDialog((onClose) => (
      <KnownFilesDialog
        files={known}
        onClose={onClose}
        onSkip={others.length > 0 ? () => void send(others) : undefined}
        onKeepBoth={() => void send(usable)}
        onReplace={() =>
          void send(usable, Object.fromEntries(known.map(({ path, id }) => [path, id])))
        }
      />
    ));
  });

  return (
    <>
      {usable.length > 0 && (
        <>
          <Field id="import-title" label="Name this import">
            <input
              id="import-title"
              className="input"
              maxLength={200}
              value={title}
              placeholder={usable.length === 1 ? usable[0]!.name : counted(usable.length, 'file')}
              onChange={({ target }) => setTitle(target.value)}
            />
          </Field>
          <Receipt files={usable} />
          <Button
            look="main"
            disabled={isReading || isAsking || !asked || looking > 0}
            onClick={() => void read()}
          >
            {isReading ? 'Reading…' : 'Read and propose cards'}
          </Button>
          {failure && (
            <p className="problem" role="alert">
              {failure}
            </p>
          )}
          {!isReading && (
            <Button look="link" onClick={() => void keepOnly(usable)}>
              Only keep them among my notes, without an AI
            </Button>
          )}
        </>
      )}
      {reading.map((job) => (
        <JobProgress key={job.id} job={job} />
      ))}
    </>
  );
}

/**
 * The notes that came from files of the same names, where these say something else. Where nobody knows,
 * every file is a new note.
 */
async function findKnown(files: readonly ChosenFile[]): Promise<KnownFile[]> {
  const paths = files.map(({ path }) => path);
  const known = await callChannel('import:known', { paths }).catch(() => []);
  return known.filter(({ isSame }) => !isSame);
}

async function keepOnly(files: readonly ChosenFile[]): Promise<void> {
  notesPlace.set({ tab: 'notes' });
  await importNotes(files.map(({ path }) => path));
}

function Receipt({ files }: { files: readonly ChosenFile[] }) {
  const asked = useAnswer('ai:asked', { kind: 'text' });
  if (asked === undefined) return null;
  if (!asked) {
    return (
      <p className="receipt">
        Reading notes requires an AI service.{' '}
        <Button look="link" onClick={() => openAiServices()}>
          Choose an AI service…
        </Button>
      </p>
    );
  }
  const { price, rates, name } = asked;
  const parts = files.reduce((sum, file) => sum + file.parts, 0);
  const { range, unit } = notesCost(files, price.value, price.local);
  const [main, ...others] = fmtRange(range, unit, rates).split(' · ');
  const isFree = main === 'free';
  return (
    <div className="receipt">
      <p>
        <b>Sent to</b> {name}{' '}
        <Button look="link" onClick={() => openAiServices()}>
          Choose another…
        </Button>
      </p>
      <p>
        <b>What</b> {counted(files.length, 'file')}, asked {parts === 1 ? 'once' : `${parts} times`}
      </p>
      <p>
        <strong>{isFree ? main : `about ${main}`}</strong>
        {others.length > 0 && (
          <small>
            <span className="sr"> · </span>
            {others.join(' · ')}
          </small>
        )}
      </p>
      {unit === 'tokens' && <small>Type the model’s price in AI services to see money.</small>}
      {files.some(({ kind }) => kind === 'picture') && (
        <small>Pictures require a model that can see images.</small>
      )}
    </div>
  );
}
