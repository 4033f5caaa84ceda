import { useDraft } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { formatClock, toClockParts } from '@shared/calendar/clock';
import { skyAt } from '@shared/calendar/sky';
import type { SessionView } from '@shared/sessions/sessionLog';
import { SceneTextAi } from './SceneTextAi';

/** What the players see, hear and smell: written at the left, read out at the right. */
export function SceneText({ session }: { session: SessionView | null }) {
  return (
    <section className="part" data-part="scene">
      <h3>Set the scene</h3>
      {session ? (
        <Aloud key={session.id} session={session} />
      ) : (
        <p className="muted">Start a session to write what you read aloud.</p>
      )}
    </section>
  );
}

function Aloud({ session: { id, sceneText } }: { session: SessionView }) {
  const save = (sceneText: string) => act('session:update', { id, patch: { sceneText } });
  const draft = useDraft({ value: sceneText, onCommit: save });
  const nowMin = useWindow((s) => s.info?.clockMin ?? 0);
  const { hour } = toClockParts(nowMin);
  const isQuiet = hour >= 21 || hour < 5;
  return (
    <div className="read-aloud">
      <div>
        <textarea
          data-nothing-lost
          className="area"
          rows={6}
          aria-label="Read-aloud text"
          placeholder="Write what the players see, hear and smell. It stays with this session."
          maxLength={20_000}
          value={draft.text}
          onChange={({ target }) => draft.type(target.value)}
          onBlur={() => draft.commit()}
        />
        <p className="hint">
          It is {formatClock(nowMin)}, {skyAt(nowMin).light}
          {isQuiet && ', the streets are quiet'}.
        </p>
      </div>
      <blockquote>
        <small>Read aloud</small>
        {draft.text.trim() ? draft.text : <span className="muted">Nothing written yet.</span>}
      </blockquote>
      <SceneTextAi current={draft.text} onUse={save} />
    </div>
  );
}
