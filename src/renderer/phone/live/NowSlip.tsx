import { Button, LinkedText } from '@renderer/kit';
import { SceneFight } from '@renderer/sessions/live/StartFight';
import { markScenePlayed } from '@renderer/sessions/record/playedScenes';
import { useAnswer } from '@renderer/store/useAnswer';
import type { LiveView } from '@shared/sessions/live';
import type { PrepLineView } from '@shared/sessions/prep';
import { isPlanned } from '@shared/sessions/prepTimes';
import { Check } from 'lucide-react';

/** The scene that is next, to be read aloud, and the one after it. */
export function NowSlip({ live }: { live: LiveView }) {
  const prep = useAnswer('prep:view', {});
  const scenes = prep?.items.filter((line) => line.kind === 'scene' && isPlanned(line)) ?? [];
  const [current, after] = scenes.filter(({ done }) => !done);
  if (!prep || !current) return null;
  const { id, title, body, targetStart, targetEnd } = current;
  const nameOf = (scene: PrepLineView) => scene.title || `Scene ${scenes.indexOf(scene) + 1}`;
  const minutes = targetStart !== null && targetEnd !== null ? targetEnd - targetStart : null;
  const scene = { id, name: nameOf(current), prepNumber: prep.number, minutes };
  return (
    <>
      <article className="phone-now">
        <h3>{title || scene.name}</h3>
        {body && (
          <p>
            <LinkedText text={body} />
          </p>
        )}
        <div className="btn-row">
          <Button icon={Check} onClick={() => void markScenePlayed(scene, true)}>
            Played
          </Button>
          {live.session && <SceneFight scene={current} look="main" />}
        </div>
      </article>
      {after && (
        <p className="phone-then">
          <span>Then</span> {nameOf(after)}
        </p>
      )}
    </>
  );
}
