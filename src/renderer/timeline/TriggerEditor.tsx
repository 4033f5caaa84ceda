import { Button, Field, glide, PickField, Select, useOnce } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { act as send } from '@renderer/store/useWindow';
import { STORYLINE_STATUSES } from '@shared/board/storylineLooks';
import { MINUTES_PER_HOUR } from '@shared/calendar/clock';
import type { StorylineStatus } from '@shared/store/story';
import { LONGEST_SHIFT_MIN, type TriggerEffect } from '@shared/timeline/triggers';
import type { ActView, TimelineView, TriggerView } from '@shared/timeline/view';
import { actName } from '@shared/timeline/words';
import { type FormEvent, useId, useRef, useState } from 'react';

interface TriggerEditorProps {
  view: TimelineView;
  /** The act whose end fires it. */
  act: ActView;
  /** Missing for a new one. */
  trigger?: TriggerView;
  onDone: () => void;
}

const EFFECTS: { value: TriggerEffect['type']; label: string }[] = [
  { value: 'shift_act', label: 'Move an act later or earlier' },
  { value: 'force_outcome', label: 'Force how an act ends' },
  { value: 'set_status', label: 'Change the storyline’s status' },
];

/** What is chosen and typed, also while it is no whole effect yet. */
interface Draft {
  outcomeId: string;
  storylineId: string;
  type: TriggerEffect['type'];
  actId: string;
  hours: string;
  forcedOutcomeId: string;
  status: StorylineStatus;
  note: string;
}

export function TriggerEditor({ view, act, trigger, onDone }: TriggerEditorProps) {
  const id = useId();
  // What another window changes of it meanwhile stays.
  const [changed, setChanged] = useState<Partial<Draft>>({});
  const draft = stillThere({ ...firstDraft(view, act, trigger), ...changed }, view, act);
  const change = (part: Partial<Draft>) => setChanged({ ...changed, ...part });
  const { outcomeId, storylineId, type, actId, note } = draft;

  const acts = view.acts.filter(
    (other) => other.storylineId === storylineId && other.id !== act.id,
  );
  const target = acts.find((other) => other.id === actId);
  const effect = effectOf(draft);

  const [save, isBusy] = useOnce(async () => {
    if (!effect) return;
    const fields = { outcomeId, targetStorylineId: storylineId, effect, note };
    const saved = trigger
      ? await send('trigger:update', { id: trigger.id, patch: fields })
      : await send('trigger:add', { sourceActId: act.id, ...fields });
    if (saved !== undefined) onDone();
  });
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    void save();
  };

  const form = useRef<HTMLFormElement>(null);
  useOnNew(id, () => {
    form.current!.querySelector('select')!.focus({ preventScroll: true });
    form.current!.scrollIntoView({ block: 'nearest', behavior: glide() });
  });

  return (
    <form ref={form} className="trigger-editor" onSubmit={onSubmit}>
      <Select
        id={`${id}-outcome`}
        label="When this act ends with"
        value={outcomeId}
        options={act.outcomes.map(({ id, label }) => ({ value: id, label }))}
        onChange={(outcomeId) => change({ outcomeId })}
      />
      <PickField
        id={`${id}-storyline`}
        label="In storyline"
        search="Search storylines"
        value={storylineId}
        options={view.storylines.map(({ storylineId, title }) => ({
          value: storylineId,
          label: title,
        }))}
        onChange={(storylineId) => change({ storylineId, actId: '', forcedOutcomeId: '' })}
      />
      <Select
        id={`${id}-effect`}
        label="Do this"
        value={type}
        options={EFFECTS}
        onChange={(type) => change({ type })}
      />
      {type === 'set_status' ? (
        <Select
          id={`${id}-status`}
          label="New status"
          value={draft.status}
          options={STORYLINE_STATUSES}
          onChange={(status) => change({ status })}
        />
      ) : (
        <PickField
          id={`${id}-act`}
          label="Act"
          search="Search acts"
          value={actId}
          options={[
            { value: '', label: 'Choose an act…' },
            ...acts.map(({ id, number, title }) => ({
              value: id,
              label: `${actName(number)} · ${title}`,
            })),
          ]}
          onChange={(actId) => change({ actId, forcedOutcomeId: '' })}
          hint={acts.length === 0 && 'That storyline has no acts yet.'}
        />
      )}
      {type === 'shift_act' && (
        <Field
          id={`${id}-hours`}
          label="By how many hours (negative = earlier)"
          problem={isTooFar(draft) && 'A trigger moves an act by a year at most.'}
        >
          <input
            id={`${id}-hours`}
            className="input"
            type="number"
            step="any"
            value={draft.hours}
            onChange={(event) => change({ hours: event.target.value })}
          />
        </Field>
      )}
      {type === 'force_outcome' && target && (
        <Select
          id={`${id}-forced`}
          label="Make it end with"
          value={draft.forcedOutcomeId}
          options={[
            { value: '', label: 'Choose an outcome…' },
            ...target.outcomes.map(({ id, label }) => ({ value: id, label })),
          ]}
          onChange={(forcedOutcomeId) => change({ forcedOutcomeId })}
        />
      )}
      <Field id={`${id}-note`} label="Note (optional)">
        <input
          id={`${id}-note`}
          className="input"
          maxLength={2_000}
          value={note}
          onChange={(event) => change({ note: event.target.value })}
        />
      </Field>
      <p className="hint">
        A trigger fires once, when this act ends with that outcome, and only changes things later in
        time.
      </p>
      <div className="btn-row">
        <Button look="main" submit disabled={!outcomeId || !storylineId || !effect || isBusy}>
          {trigger ? 'Save trigger' : 'Add trigger'}
        </Button>
        <Button onClick={onDone}>Cancel</Button>
      </div>
    </form>
  );
}

function firstDraft(view: TimelineView, act: ActView, trigger?: TriggerView): Draft {
  const other = view.storylines.find(({ storylineId }) => storylineId !== act.storylineId);
  const draft: Draft = {
    outcomeId: act.outcomes[0]?.id ?? '',
    storylineId: other?.storylineId ?? act.storylineId,
    type: 'shift_act',
    actId: '',
    hours: '24',
    forcedOutcomeId: '',
    status: 'autonomous',
    note: '',
  };
  if (!trigger) return draft;
  const { outcomeId, targetStorylineId: storylineId, effect, note } = trigger;
  const stored = { ...draft, outcomeId, storylineId, note };
  switch (effect.type) {
    case 'shift_act': {
      const hours = String(effect.minutes / MINUTES_PER_HOUR);
      return { ...stored, type: effect.type, actId: effect.actId, hours };
    }
    case 'force_outcome': {
      const { type, actId, outcomeId: forcedOutcomeId } = effect;
      return { ...stored, type, actId, forcedOutcomeId };
    }
    case 'set_status':
      return { ...stored, ...effect };
  }
}

/** What was chosen and is in History since has to be chosen anew, as the fields show it. */
function stillThere(draft: Draft, view: TimelineView, act: ActView): Draft {
  const first = firstDraft(view, act);
  const has = (list: readonly { id: string }[], id: string) => list.some((one) => one.id === id);
  const outcomeId = has(act.outcomes, draft.outcomeId) ? draft.outcomeId : first.outcomeId;
  const isStoryline = view.storylines.some(({ storylineId }) => storylineId === draft.storylineId);
  const storylineId = isStoryline ? draft.storylineId : first.storylineId;
  const target = view.acts.find((one) => one.id === draft.actId && one.storylineId === storylineId);
  const forcedOutcomeId = has(target?.outcomes ?? [], draft.forcedOutcomeId)
    ? draft.forcedOutcomeId
    : '';
  return { ...draft, outcomeId, storylineId, actId: target?.id ?? '', forcedOutcomeId };
}

/** The effect, once everything it needs is there. */
function effectOf({ type, actId, hours, forcedOutcomeId, status }: Draft): TriggerEffect | null {
  if (type === 'set_status') return { type, status };
  if (!actId) return null;
  if (type === 'force_outcome') {
    return forcedOutcomeId ? { type, actId, outcomeId: forcedOutcomeId } : null;
  }
  const minutes = minutesOf(hours);
  return minutes !== 0 && Math.abs(minutes) <= LONGEST_SHIFT_MIN ? { type, actId, minutes } : null;
}

const minutesOf = (hours: string) => Math.round(Number(hours) * MINUTES_PER_HOUR);
const isTooFar = ({ hours }: Draft) => Math.abs(minutesOf(hours)) > LONGEST_SHIFT_MIN;
