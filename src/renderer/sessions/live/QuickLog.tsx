import {
  Button,
  GroupedPicker,
  groupCards,
  IconButton,
  isDialogOpen,
  isEditedText,
  useOnce,
} from '@renderer/kit';
import { keepField } from '@renderer/kit/fields/typedFields';
import { useTakesLetters } from '@renderer/kit/fields/useTakesLetters';
import { act } from '@renderer/store/useWindow';
import { type LiveView, TALLY_KINDS, type TallyKind } from '@shared/sessions/live';
import { Minus, Plus } from 'lucide-react';
import { useEffect, useMemo, useState } from 'react';
import { LoggedLines } from './LoggedLines';
import { changeLine, logNewLine, NEW_LINE_ID, useNewLine } from './newLine';

/** How long what happened took. */
const TIME_CHOICES = [
  { minutes: 0, label: 'No time' },
  { minutes: 5, label: '5 min' },
  { minutes: 10, label: '10 min' },
  { minutes: 15, label: '15 min' },
  { minutes: 30, label: '30 min' },
  { minutes: 60, label: '1 h' },
  { minutes: 120, label: '2 h' },
  { minutes: 240, label: '4 h' },
];

/** What just happened, in a few words, and all that was logged this evening. */
export function QuickLog({ live }: { live: LiveView }) {
  return (
    <section className="live-sheet on-paper log" aria-label="Quick-log">
      {live.session ? (
        <div className="compose" data-tab-leads-on>
          <NewLine />
          <Meeting people={live.people} />
        </div>
      ) : (
        <p className="compose">Start a session to log what happens.</p>
      )}
      <LoggedLines lines={live.log} />
      <Tally live={live} />
    </section>
  );
}

function log(): void {
  document.getElementById(NEW_LINE_ID)?.focus();
  void logNewLine();
}

function NewLine() {
  const { text, minutes } = useNewLine();
  useTakesLetters(`#${NEW_LINE_ID}`);
  // It comes back by itself, but a browser that crashes has not always written it down.
  useEffect(() => {
    keepField(NEW_LINE_ID, { field: document.getElementById(NEW_LINE_ID)!, text, stored: '' });
  }, [text]);
  useEffect(() => {
    // Also after a press on the time it took; other texts have the same key for themselves.
    const onKeyDown = (event: KeyboardEvent) => {
      const isMeant = event.key === 'Enter' && (event.ctrlKey || event.metaKey);
      const isElsewhere =
        isEditedText(event.target) && (event.target as Element).id !== NEW_LINE_ID;
      if (!isMeant || isElsewhere || event.defaultPrevented || isDialogOpen()) return;
      event.preventDefault();
      log();
    };
    document.addEventListener('keydown', onKeyDown);
    return () => document.removeEventListener('keydown', onKeyDown);
  }, []);
  return (
    <>
      <textarea
        id={NEW_LINE_ID}
        className="area"
        data-nothing-lost
        aria-label="What just happened"
        placeholder="Write what just happened"
        maxLength={5000}
        value={text}
        onChange={({ target }) => changeLine({ text: target.value })}
      />
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset has a look of its own */}
      <div className="took" role="group" aria-label="Time it took">
        {TIME_CHOICES.map((choice) => (
          <button
            key={choice.minutes}
            type="button"
            aria-pressed={choice.minutes === minutes}
            onClick={() => changeLine({ minutes: choice.minutes })}
          >
            {choice.label}
          </button>
        ))}
      </div>
      <Button
        look="main"
        aria-label="Log it"
        aria-keyshortcuts="Control+Enter"
        disabled={!text.trim()}
        onClick={log}
      >
        Log it<kbd>Ctrl Enter</kbd>
      </Button>
    </>
  );
}

function Meeting({ people }: Pick<LiveView, 'people'>) {
  const [metId, setMetId] = useState('');
  const groups = useMemo(() => groupCards(people, ({ id }) => id), [people]);
  const met = people.find(({ id }) => id === metId);
  const [log, isBusy] = useOnce(async () => {
    if (met && (await logMeeting(met.id)) !== undefined) setMetId('');
  });
  return (
    <>
      <GroupedPicker
        id="live-met"
        button={met?.name ?? 'They met…'}
        label="Who they met"
        groups={groups}
        value={metId}
        onPick={setMetId}
      />
      <Button disabled={!met || isBusy} onClick={() => void log()}>
        Log meeting
      </Button>
    </>
  );
}

export const logMeeting = (entityId: string) =>
  act('log:add', { kind: 'meeting', text: '', entityId });

const TALLY_NAMES: Record<TallyKind, { short: string; name: string; one: string }> = {
  fight: { short: 'Fights', name: 'Fights', one: 'fight' },
  meeting: { short: 'Meetings', name: 'Meetings with NPCs', one: 'meeting' },
  quest: { short: 'Quests', name: 'Quests delivered', one: 'delivered quest' },
};

function Tally({ live: { today, session } }: { live: LiveView }) {
  return (
    <ul className="tally" aria-label="Today so far">
      {TALLY_KINDS.map((kind) => {
        const { count, last } = today[kind];
        const { short, name, one } = TALLY_NAMES[kind];
        return (
          <li key={kind}>
            <IconButton
              icon={Minus}
              label={`Take one off: ${name}`}
              title="Take the latest one off (to History)"
              disabled={!last}
              onClick={() => last && void act('log:setStatus', { id: last, status: 'defunct' })}
            />
            <span title={`${name} today`}>
              <b>{count}</b> today
              <i>{short}</i>
            </span>
            <IconButton
              icon={Plus}
              label={`Add one: ${name}`}
              title={session ? `Log one ${one}` : 'Start a session first'}
              disabled={!session}
              onClick={() => void act('log:add', { kind, text: '' })}
            />
          </li>
        );
      })}
    </ul>
  );
}
