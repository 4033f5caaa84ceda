import { act } from '@renderer/store/useWindow';
import { formatClock } from '@shared/calendar/clock';
import { ENCOUNTER_FEEDBACK, type EncounterFeedback } from '@shared/combat/budgets';
import { logTimeText } from '@shared/sessions/logTexts';
import { FEEDBACK_LABELS, type ReviewFight } from '@shared/sessions/review';

/** How hard the fights were for the party; the next ones are rated by that. */
export function Fights({ fights }: { fights: readonly ReviewFight[] }) {
  return (
    <section aria-labelledby="review-fights">
      <h2 id="review-fights">Encounter feedback</h2>
      {fights.length === 0 && <p className="none">No fights were logged this session.</p>}
      <ul className="fights">
        {fights.map((fight) => (
          <Fight key={fight.logId} fight={fight} />
        ))}
      </ul>
      <p className="hint">
        The encounter planner will use these ratings to tune future difficulty.
      </p>
    </section>
  );
}

function Fight({ fight: { logId, atMin, text, feedback } }: { fight: ReviewFight }) {
  const rate = (rating: EncounterFeedback) =>
    void act('review:feedback', { logId, feedback: rating === feedback ? null : rating });
  // The summary of a fight begins with its name.
  const [, name, rest] = /^(.*?)(?:: (.*))?$/s.exec(text)!;
  return (
    <li>
      <p>
        <b>{name || 'Fight'}</b>
        <time title={`${formatClock(atMin)}: how did the party find it?`}>
          {logTimeText(atMin)}
        </time>
        {rest && <small>{rest}</small>}
      </p>
      {/* biome-ignore lint/a11y/useSemanticElements: buttons that a second press takes back */}
      <div className="seg" role="group" aria-label="Difficulty felt">
        {ENCOUNTER_FEEDBACK.map((rating) => (
          <button
            key={rating}
            type="button"
            aria-pressed={rating === feedback}
            onClick={() => rate(rating)}
          >
            {FEEDBACK_LABELS[rating]}
          </button>
        ))}
      </div>
    </li>
  );
}
