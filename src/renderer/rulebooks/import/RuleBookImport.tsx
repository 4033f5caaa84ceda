import { Dialog, useOnce } from '@renderer/kit';
import { runJob, useJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import { useEffect } from 'react';
import { ChooseStep } from './ChooseStep';
import { chooseFiles, forgetChosen, useChosen, useWaitingPlans } from './chosen';
import { KeepStep } from './KeepStep';
import { PlanStep } from './PlanStep';
import { ProgressStep } from './ProgressStep';
import { freeOnly } from './planCosts';
import { ReadingStep } from './ReadingStep';
import { SameNamesStep } from './SameNamesStep';
import { useImporting } from './useImporting';
import { useReading } from './useReading';

interface RuleBookImportProps {
  title: string;
  onClose: () => void;
}

/**
 * From a file to a rule book: choose, plan, read, tick, settle the names that are taken. Each step has a
 * file of its own. What was read waits in the core, so the dialog may be closed at any time.
 */
export function RuleBookImport({ title, onClose }: RuleBookImportProps) {
  const files = useAnswer('homebrew:toImport') ?? [];
  const { job, status } = useReading();
  const looking = useJob('homebrew:choose');
  const hardPages = useJob('homebrew:readPages');
  const keeping = useJob('books:keep');
  const { files: chosen, choices } = useChosen();
  const importing = useImporting(files);
  const isReading = job !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it has read is in the list then
  useEffect(() => void useBoard.getState().refresh(), [isReading]);

  const [read, isAwaited] = useOnce(async (withAi: boolean) => {
    const { files, choices } = useChosen.getState();
    const good = files.filter(({ error }) => !error);
    const started = await useBoard.getState().query('homebrew:read', {
      paths: good.map(({ path }) => path),
      choices: good.flatMap(({ plan }) => {
        const choice = plan && choices[plan.id]!;
        return choice ? [withAi ? choice : freeOnly(choice)] : [];
      }),
    });
    if (started) forgetChosen();
  });
  const [keep] = useOnce(async () => {
    const { say, refresh } = useBoard.getState();
    const kept = await runJob('books:keep', { paths: chosen.map(({ path }) => path) });
    if (!kept) return;
    await refresh();
    if (kept.refused.length > 0) return say(kept.refused.join('\n'), true);
    forgetChosen();
    onClose();
    say('On the shelf, to read in the Handbook.');
  });
  const [choose, isChoosing] = useOnce(async () => {
    importing.forget();
    forgetChosen();
    const picked = await chooseFiles();
    // What costs nothing and has no fault needs no further question; a book has its plan.
    if (picked.length > 0 && picked.every(({ error, plan }) => !error && !plan)) void read(false);
  });

  useWaitingPlans(isChoosing);

  const step = () => {
    if (importing.busy) return <ProgressStep doing={importing.busy} />;
    if (looking?.state === 'running') return <ProgressStep doing={looking} />;
    if (hardPages?.state === 'running') return <ProgressStep doing={hardPages} />;
    if (keeping?.state === 'running') return <ProgressStep doing={keeping} />;
    if (isChoosing) return <ProgressStep doing="Opening the file…" />;
    if (status && (isReading || (status.question && chosen.length === 0))) {
      return <ReadingStep status={status} job={job} />;
    }
    if (isReading || isAwaited) return <ProgressStep doing={job ?? 'Reading…'} />;
    if (importing.taken) return <SameNamesStep {...importing} taken={importing.taken} />;
    if (chosen.length > 0) {
      return (
        <PlanStep
          files={chosen}
          choices={choices}
          onRead={(withAi) => void read(withAi)}
          onKeep={() => void keep()}
          onCancel={forgetChosen}
        />
      );
    }
    if (files.length > 0) {
      return (
        <KeepStep
          files={files}
          result={importing.result}
          onChoose={choose}
          onImport={importing.start}
        />
      );
    }
    return <ChooseStep result={importing.result} onChoose={choose} onClose={onClose} />;
  };
  return (
    <Dialog title={title} kind="rule-book" open wide onClose={onClose}>
      {step()}
    </Dialog>
  );
}
