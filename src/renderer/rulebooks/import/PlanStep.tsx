import { openAiServices } from '@renderer/ai/openAiServices';
import { Button, DialogFoot, useOnce } from '@renderer/kit';
import { runJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import { query, say } from '@renderer/store/useWindow';
import type { RequestAnswer } from '@shared/requests';
import { BOOK_KINDS, type ReadChoice } from '@shared/rulebooks/bookReads';
import type { ChosenFile } from '@shared/rulebooks/importRequests';
import { sumOf } from '@shared/rulebooks/readCosts';
import { BookPlan } from './BookPlan';
import { choiceOf, setChoice, useChoices } from './choices';
import { costToRead, freeOnly, needsAi, sizeOfChoice } from './planCosts';
import { lookAgain } from './useImportView';

interface PlanStepProps {
  files: readonly ChosenFile[];
  onChoose: () => void;
  onClose: () => void;
}

/** What was picked, before it is read, with the price of everything that an AI reads. */
export function PlanStep(props: PlanStepProps) {
  const asked = useAnswer('ai:asked', { kind: 'text' });
  return asked === undefined ? null : <Plan {...props} asked={asked} />;
}

interface PlanProps extends PlanStepProps {
  /** Null: no AI is chosen. */
  asked: RequestAnswer<'ai:asked'>;
}

function Plan({ files, onChoose, onClose, asked }: PlanProps) {
  const choices = useChoices();
  const plans = files.flatMap(({ plan }) => plan ?? []);
  const chooseAll = (change: (choice: ReadChoice) => ReadChoice) => {
    for (const plan of plans) setChoice(change(choiceOf(choices, plan)));
  };
  const size = sumOf(plans.map((plan) => sizeOfChoice(plan, choiceOf(choices, plan))));
  const couldAsk = plans.some(
    ({ rules, checkSize, unclearPages }) =>
      rules.length > 0 || needsAi(checkSize) || unclearPages.length > 0,
  );
  const withAi = asked !== null && needsAi(size);
  const isEmpty = !files.some(hasEntries);
  const isUnreadable = files.every(({ error }) => error);
  const price = asked && costToRead(size, asked);
  const told = price?.main === 'free' ? 'free' : `about ${price?.main}`;

  const pathsOf = (chosen: readonly ChosenFile[]) => chosen.map(({ path }) => path);
  const [read, isStarting] = useOnce(async () => {
    const wanted = plans.map((plan) => choiceOf(choices, plan));
    await query('homebrew:read', {
      paths: pathsOf(files.filter(({ error }) => !error)),
      choices: withAi ? wanted : wanted.map(freeOnly),
    });
    await lookAgain();
  });
  const [keep, isKeeping] = useOnce(async () => {
    const kept = await runJob('books:keep', { paths: pathsOf(files) });
    if (!kept) return;
    if (kept.refused.length > 0) return say(kept.refused.join('\n'), true);
    onClose();
    say('On the shelf, to read in the Handbook.');
  });
  const [cancel] = useOnce(async () => {
    await query('homebrew:putAway');
    await lookAgain();
  });
  const isBusy = isStarting || isKeeping;
  return (
    <div className="rb-say">
      {files.map(({ path, name, about, error, plan }) =>
        plan ? (
          <BookPlan
            key={path}
            path={path}
            plan={plan}
            choice={choiceOf(choices, plan)}
            asked={asked}
          />
        ) : (
          <p key={path}>
            <b>{name}</b>: {error ? <span className="problem">{error}</span> : about}
          </p>
        ),
      )}
      {price && couldAsk && (
        <div className="rb-total">
          {withAi && (
            <p className="btn-row">
              <Button
                title="Only what Corvane reads and checks itself: nothing goes to the AI"
                onClick={() => chooseAll(freeOnly)}
              >
                Free only
              </Button>
              {plans.some((plan) => choiceOf(choices, plan).rules.length > 0) && (
                <Button
                  title="Leave the rules parts out; creatures, spells and items still read"
                  onClick={() => chooseAll(withoutRules)}
                >
                  No rules parts
                </Button>
              )}
            </p>
          )}
          <span>{price.others}</span>
          <b>{told}</b>
        </div>
      )}
      <DialogFoot
        left={
          couldAsk && (
            <span className="muted">
              {asked
                ? `Read by ${asked.name}. You choose what to keep afterwards.`
                : 'No AI is chosen yet. What adds up is read free.'}{' '}
              <Button look="link" onClick={() => openAiServices('text')}>
                {asked ? 'Choose another…' : 'Choose one…'}
              </Button>
              {price?.unit === 'tokens' && ' Its price isn’t known yet: add it there to see money.'}
            </span>
          )
        }
      >
        <Button onClick={() => void cancel()}>Cancel</Button>
        {files.every(({ hasPages }) => hasPages) && (
          <Button
            look={isEmpty && !isUnreadable ? 'main' : undefined}
            autoFocus={isEmpty && !isUnreadable}
            title="The Handbook shows them page by page, and Rules searches them. Nothing of them joins the lists."
            disabled={isBusy}
            onClick={() => void keep()}
          >
            Only to read
          </Button>
        )}
        {isUnreadable && (
          <Button look="main" autoFocus onClick={onChoose}>
            Choose another file…
          </Button>
        )}
        {withAi && <b className="rb-beside">{told}</b>}
        {!isEmpty && (
          <Button look="main" autoFocus disabled={isBusy} onClick={() => void read()}>
            {withAi && price?.main !== 'free' ? 'Read' : 'Read (free)'}
          </Button>
        )}
      </DialogFoot>
    </div>
  );
}

/** Of a homebrew file nobody knows before it is read. */
const hasEntries = ({ error, plan }: ChosenFile): boolean =>
  !error &&
  (!plan || plan.rules.length > 0 || BOOK_KINDS.some((kind) => plan.ok[kind] + plan.check[kind]));

const withoutRules = (choice: ReadChoice): ReadChoice => ({ ...choice, rules: [] });
