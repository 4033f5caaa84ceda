import { Dialog, useOnce } from '@renderer/kit';
import { query } from '@renderer/store/useWindow';
import type { ImportView } from '@shared/rulebooks/importRequests';
import { ChooseStep } from './ChooseStep';
import { forgetChoices } from './choices';
import { DoneStep } from './DoneStep';
import { KeepStep } from './KeepStep';
import { PlanStep } from './PlanStep';
import { ProgressStep } from './ProgressStep';
import { ReadingStep } from './ReadingStep';
import { SameNamesStep } from './SameNamesStep';
import { lookAgain, useImportView } from './useImportView';

interface RuleBookImportProps {
  title: string;
  onClose: () => void;
}

/**
 * From a file to a rule book: choose, plan, read, tick, settle the names that are taken. The core knows
 * the step, so the dialog may be closed at any time.
 */
export function RuleBookImport({ title, onClose }: RuleBookImportProps) {
  const view = useImportView();
  const [choose, isChoosing] = useOnce(async () => {
    forgetChoices();
    await query('homebrew:choose');
    await lookAgain();
  });
  const close = () => {
    if (view?.step === 'done') void query('homebrew:putAway');
    onClose();
  };
  return (
    <Dialog title={title} kind="rule-book" open wide onClose={close}>
      {isChoosing ? (
        <ProgressStep doing="Opening the file…" />
      ) : (
        view && <Step view={view} onChoose={() => void choose()} onClose={close} />
      )}
    </Dialog>
  );
}

interface StepProps {
  view: ImportView;
  onChoose: () => void;
  onClose: () => void;
}

function Step({ view, ...ways }: StepProps) {
  switch (view.step) {
    case 'choose':
      return <ChooseStep {...ways} />;
    case 'work':
      return <ProgressStep doing={{ jobId: view.jobId }} />;
    case 'plan':
      return <PlanStep files={view.files} {...ways} />;
    case 'read':
      return <ReadingStep {...view} />;
    case 'keep':
      return <KeepStep files={view.files} onChoose={ways.onChoose} />;
    case 'names':
      return <SameNamesStep taken={view.taken} />;
    case 'done':
      return <DoneStep imported={view.imported} {...ways} />;
  }
}
