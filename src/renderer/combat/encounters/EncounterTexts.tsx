import { InlineField } from '@renderer/kit';
import { editEncounter } from '@renderer/store/editEncounter';
import { formatClock } from '@shared/calendar/clock';
import type { EncounterFeedback } from '@shared/combat/budgets';
import type { EncounterView } from '@shared/combat/encounters';
import { useId } from 'react';

const TEXTS = [
  {
    key: 'scene',
    label: 'Scene',
    placeholder: 'A collapsed watchtower in the rain; smugglers unload crates by lantern light…',
  },
  {
    key: 'tactics',
    label: 'Tactics',
    placeholder: 'Archers stay on the ledge; the leader flees at half HP…',
  },
  { key: 'notes', label: 'Notes', placeholder: 'Why they are here, what they carry…' },
] as const;

const FEEDBACK_WORDS: Record<EncounterFeedback, string> = {
  too_easy: 'too easy',
  about_right: 'about right',
  hard: 'hard',
  nearly_deadly: 'nearly deadly',
};

/** What the game master reads while it is played, and how it went. */
export function EncounterTexts({ encounter }: { encounter: EncounterView }) {
  const id = useId();
  const { runs } = encounter;
  return (
    <>
      {TEXTS.map(({ key, label, placeholder }) => (
        <InlineField
          key={key}
          id={`${id}-${key}`}
          className={`text-${key} reads${encounter[key] ? '' : ' is-empty'}`}
          label={label}
          multiline
          rows={1}
          maxLength={5000}
          placeholder={placeholder}
          value={encounter[key]}
          onCommit={(text) => editEncounter(encounter.id, { [key]: text })}
        />
      ))}
      {runs.length > 0 && (
        <section className="played" aria-label="Played">
          <h3 className="section">Played</h3>
          {runs.map(({ session, atMin, feedback }, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the clock can stand still between two fights
            <p key={at}>
              Session {session}, {formatClock(atMin)}:{' '}
              {feedback
                ? `the party found it ${FEEDBACK_WORDS[feedback]}`
                : 'not rated yet (rate it in the session review)'}
            </p>
          ))}
        </section>
      )}
    </>
  );
}
