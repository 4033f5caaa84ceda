import { askHowItEnded } from '@renderer/board/story/askHowItEnded';
import { AddForm, Button, InlineField, Radio } from '@renderer/kit';
import { query, act as send } from '@renderer/store/useWindow';
import { ACT_TEXT_LENGTH } from '@shared/timeline/requests';
import type { ActView, OutcomeView, WhatIfView } from '@shared/timeline/view';
import { momentText } from '@shared/timeline/words';
import { useId } from 'react';

interface ActOutcomesProps {
  act: ActView;
  onPreview: (preview: WhatIfView) => void;
}

export function ActOutcomes({ act, onPreview }: ActOutcomesProps) {
  const group = useId();
  return (
    <>
      <h3 className="section">Outcomes</h3>
      {act.outcomes.map((outcome) => (
        <Outcome key={outcome.id} {...{ act, outcome, group, onPreview }} />
      ))}
      {(act.state === 'awaiting' || (act.state === 'resolved' && act.resolvedBy !== 'dm')) && (
        <Button onClick={() => void askHowItEnded(act.id)}>Say how it ended…</Button>
      )}
      <NewOutcome actId={act.id} />
    </>
  );
}

interface OutcomeProps extends ActOutcomesProps {
  outcome: OutcomeView;
  /** The name that the default buttons of the act's outcomes share. */
  group: string;
}

function Outcome({ act, outcome, group, onPreview }: OutcomeProps) {
  const fieldId = useId();
  const { id, label, description, isDefault } = outcome;
  const isChosen = act.chosenOutcomeId === id;
  /** It came about without the game master's word. */
  const isUnapproved = act.outcomeId === id && act.resolvedBy !== 'dm';

  const update = (patch: Partial<Pick<OutcomeView, 'label' | 'description' | 'isDefault'>>) =>
    send('outcome:update', { id, patch });
  const choose = (outcomeId: string | null) =>
    void send('act:chooseOutcome', { actId: act.id, outcomeId });
  const preview = async () => {
    const answer = await query('timeline:whatIf', { actId: act.id, outcomeId: id });
    if (answer) onPreview(answer);
  };

  const looks = ['outcome', isDefault && 'is-default', isChosen && 'is-chosen'];
  return (
    <section className={looks.filter(Boolean).join(' ')} aria-label={label}>
      <InlineField
        id={`${fieldId}-label`}
        label="Outcome"
        required
        maxLength={200}
        value={label}
        onCommit={(label) => update({ label })}
      />
      <InlineField
        id={`${fieldId}-text`}
        label="What it means"
        className="outcome-text"
        multiline
        rows={2}
        maxLength={ACT_TEXT_LENGTH}
        placeholder="What it means"
        value={description}
        onCommit={(description) => update({ description })}
      />
      <Radio name={group} checked={isDefault} onChange={() => void update({ isDefault: true })}>
        Default if ignored
      </Radio>
      <div className="btn-row">
        {isChosen ? (
          <>
            <span className="happened">Happened</span>
            <Button onClick={() => choose(null)}>Undo choice</Button>
          </>
        ) : (
          <Button look="main" onClick={() => choose(id)}>
            {isUnapproved ? 'Approve: this happened' : 'This happened'}
          </Button>
        )}
        <Button onClick={() => void preview()}>Preview what-if</Button>
        <Button
          look="danger"
          onClick={() => void send('outcome:setStatus', { id, status: 'defunct' })}
        >
          Remove
        </Button>
      </div>
      {isChosen && act.state !== 'resolved' && (
        <p className="hint">
          This counts when the act’s time is up: {momentText(act.endMin)}. Is it over already? Then
          give it an earlier planned end.
        </p>
      )}
      {isUnapproved && (
        <p className="hint">
          {act.resolvedBy === 'trigger'
            ? 'A trigger forces this outcome.'
            : 'This happens by default because the storyline runs on its own.'}{' '}
          It is not saved until you approve it.
        </p>
      )}
    </section>
  );
}

function NewOutcome({ actId }: { actId: string }) {
  return (
    <AddForm
      label="New outcome"
      placeholder="New outcome, e.g. Players succeed"
      of={actId}
      onAdd={(label) => send('outcome:add', { actId, label })}
    />
  );
}
