import { Button, CheckBox, LinkedText } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import { formatClock } from '@shared/calendar/clock';
import type { LiveView, WhereView } from '@shared/sessions/live';
import type { PrepLineView, PrepView } from '@shared/sessions/prep';
import { hm, isPlanned } from '@shared/sessions/prepTimes';
import { startSheet } from '../prep/sheets';
import { markScenePlayed } from '../record/playedScenes';
import { usePlayedMin } from '../record/SessionMeter';
import { SceneFight } from './StartFight';

interface TonightProps {
  live: LiveView;
  place: WhereView['place'];
}

/** What was prepared for this evening, and how far it has come. */
export function Tonight({ live, place }: TonightProps) {
  const prep = useAnswer('prep:view', {});
  if (prep === undefined) return null;
  if (prep === null) return <NoSheet sessionId={live.session?.id} />;
  const ofKind = (kind: string) =>
    prep.items.filter((line) => line.kind === kind && isPlanned(line));
  return (
    <>
      <section className="tonight" data-part="tonight">
        <Scenes live={live} prep={prep} scenes={ofKind('scene')} placeId={place?.locationId} />
      </section>
      <div className="two">
        <TickList
          title="Secrets & clues"
          word="Secret"
          ticked="Revealed"
          lines={ofKind('discovery')}
        />
        <TickList
          title="Loose threads"
          word="Thread"
          ticked="Followed up"
          lines={ofKind('thread')}
        />
      </div>
    </>
  );
}

/** The evening has no sheet yet: it gets one of its own, or plays the rest of the last one. */
function NoSheet({ sessionId }: { sessionId: string | undefined }) {
  const last = useAnswer('prep:sheets')?.sheets.at(-1);
  return (
    <section className="tonight" data-part="tonight">
      <h3>Tonight’s prep</h3>
      <p>
        No prep sheet for this session.{' '}
        <Button look="link" onClick={() => void startSheet()}>
          Start one
        </Button>
        {last && sessionId && (
          <>
            {' · '}
            <Button
              look="link"
              title="Plays what was left of it"
              onClick={() =>
                void act('session:continue', { id: sessionId, prepNumber: last.number })
              }
            >
              Go on with Session Prep {last.number}
            </Button>
          </>
        )}
      </p>
    </section>
  );
}

interface ScenesProps {
  live: LiveView;
  prep: PrepView;
  scenes: PrepLineView[];
  placeId: string | undefined;
}

function Scenes({ live: { session }, prep, scenes, placeId }: ScenesProps) {
  const elapsed = usePlayedMin();
  const [current, ...next] = scenes.filter(({ done }) => !done);
  const played = scenes.filter(({ done }) => done);
  const tick = (scene: PrepLineView, body = '') => (
    <SceneTick scene={scene} at={scenes.indexOf(scene)} prepNumber={prep.number} body={body} />
  );
  return (
    <>
      <header>
        <h3>Tonight’s prep</h3>
        <Pace
          elapsed={elapsed}
          pacing={prep.pacingMinutes}
          current={current}
          hasScenes={scenes.length > 0}
        />
      </header>
      <Ribbon scenes={scenes} current={current} pacing={prep.pacingMinutes} elapsed={elapsed} />
      {prep.premise && (
        <p className="opening">
          <b>Opening:</b> <LinkedText text={prep.premise} />
        </p>
      )}
      {played.length > 0 && (
        <ul className="played">
          {played.map((scene) => (
            <li key={scene.id}>{tick(scene)}</li>
          ))}
        </ul>
      )}
      {current && (
        <article className="now-scene">
          {tick(current)}
          {session && <SceneFight scene={current} look="main" />}
          {current.body && (
            <p className="read">
              <LinkedText text={current.body} />
            </p>
          )}
          <p className="meta">{aboutScene(current, placeId)}</p>
        </article>
      )}
      {next.map((scene) => (
        <div key={scene.id} className="next">
          {tick(scene, scene.body)}
          {session && <SceneFight scene={scene} />}
          <span>{aboutScene(scene, placeId)}</span>
        </div>
      ))}
    </>
  );
}

/** "Encounter · The Low Stair · 1:30–2:15" */
function aboutScene(scene: PrepLineView, placeId: string | undefined): string {
  const { encounter, locationId, locationName: place, targetStart, targetEnd } = scene;
  const times = [targetStart, targetEnd].filter((time) => time !== null).map(hm);
  return [
    encounter && (encounter.isInHistory ? 'Encounter in History' : 'Encounter'),
    place && (locationId === placeId ? `${place} (here)` : place),
    times.join('–'),
  ]
    .filter(Boolean)
    .join(' · ');
}

interface SceneTickProps {
  scene: PrepLineView;
  at: number;
  prepNumber: number;
  /** Shown after its title. */
  body: string;
}

function SceneTick({ scene, at, prepNumber, body }: SceneTickProps) {
  const { id, title, done, targetStart, targetEnd } = scene;
  const name = title || `Scene ${at + 1}`;
  const minutes = targetStart !== null && targetEnd !== null ? targetEnd - targetStart : null;
  return (
    <div className="scene-tick">
      {/* Only the box ticks: whoever presses the name wants to play it. */}
      <CheckBox
        checked={done}
        title={doneTip('Played', scene)}
        onChange={(isPlayed) => void markScenePlayed({ id, name, prepNumber, minutes }, isPlayed)}
      >
        <span className="sr">Played: {name}</span>
      </CheckBox>
      <span>
        <b>
          <LinkedText text={name} />
        </b>{' '}
        <LinkedText text={body} />
      </span>
    </div>
  );
}

const doneTip = (word: string, { done, doneAtMin }: PrepLineView): string =>
  done && doneAtMin !== null ? `${word} at ${formatClock(doneAtMin)}` : word;

interface PaceProps {
  /** Minutes since play began; null while no log is open. */
  elapsed: number | null;
  pacing: number;
  current: PrepLineView | undefined;
  hasScenes: boolean;
}

function Pace({ elapsed, pacing, current, hasScenes }: PaceProps) {
  if (elapsed === null) {
    return (
      <p className="pace">Pacing target {hm(pacing)}. The pacing check starts with the session.</p>
    );
  }
  const end = current?.targetEnd ?? null;
  const isLate = end !== null && elapsed > end;
  return (
    <p className={isLate ? 'pace is-late' : 'pace'} role="status">
      <b>{hm(elapsed)}</b> of {hm(pacing)} played.{' '}
      {!current && hasScenes && 'All planned scenes played.'}
      {current &&
        (isLate
          ? `Behind: ${current.title || 'this scene'} was meant to end by ${hm(end)}. Skip ahead, wrap it up or push a hook.`
          : `Now: ${current.title || 'untitled scene'}${end === null ? '' : `, until ${hm(end)}`}.`)}
    </p>
  );
}

interface RibbonProps extends Omit<PaceProps, 'hasScenes'> {
  scenes: PrepLineView[];
}

/** The evening from left to right: its scenes, and where it stands. */
function Ribbon({ scenes, current, pacing, elapsed }: RibbonProps) {
  const timed = scenes.filter(
    ({ targetStart, targetEnd }) => (targetEnd ?? 0) > (targetStart ?? 0),
  );
  if (timed.length === 0) return null;
  const all = Math.max(pacing, ...timed.map(({ targetEnd }) => targetEnd!));
  const share = (minutes: number) => `${(Math.min(minutes, all) / all) * 100}%`;
  return (
    <div className="pacing" aria-hidden="true">
      {timed.map((scene) => (
        <i
          key={scene.id}
          className={scene === current ? 'is-now' : scene.done ? 'is-done' : undefined}
          title={scene.title}
          style={{
            left: share(scene.targetStart ?? 0),
            width: share(scene.targetEnd! - (scene.targetStart ?? 0)),
          }}
        />
      ))}
      {elapsed !== null && <b style={{ left: share(elapsed) }} />}
    </div>
  );
}

interface TickListProps {
  title: string;
  /** Names a line without a title. */
  word: string;
  /** What a ticked line is. */
  ticked: string;
  lines: PrepLineView[];
}

function TickList({ title, word, ticked, lines }: TickListProps) {
  if (lines.length === 0) return null;
  return (
    <section>
      <h3>{title}</h3>
      <ul>
        {lines.map((line, at) => {
          const { id, done, locationName } = line;
          const text = [line.title, line.body].filter(Boolean).join(': ') || `${word} ${at + 1}`;
          return (
            <li key={id} className={done ? 'is-done' : undefined}>
              <CheckBox
                checked={done}
                title={doneTip(ticked, line)}
                onChange={(done) => void act('prepItem:done', { id, done })}
              >
                <span>
                  <LinkedText text={text} />
                  {locationName && ` (${locationName})`}
                </span>
              </CheckBox>
            </li>
          );
        })}
      </ul>
    </section>
  );
}
