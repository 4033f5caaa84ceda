import { useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { romanNumeral } from '@shared/board/storylineLooks';
import type { StorylineStatus } from '@shared/store/story';
import type { Story } from './stories';
import { isAwaiting, isInProgress, isOver, type TimedAct } from './storyNow';

interface ActButtonsProps {
  story: Story;
  status: StorylineStatus;
  timed: readonly TimedAct[];
  nowMin: number;
  counts: ReadonlyMap<string, number>;
}

/** The acts of a storyline: a click lights their cards, and a card dropped on one takes part in it. */
export function ActButtons({ story, status, timed, nowMin, counts }: ActButtonsProps) {
  const litId = useWindow((s) => s.storyFocus?.actId);
  const timedById = new Map(timed.map((act) => [act.id, act]));

  const light = (actId: string) =>
    useWindow.setState({
      storyFocus: actId === litId ? null : { storylineId: story.id, actId },
    });
  return (
    <fieldset className="acts" aria-label={`Acts of ${story.summary.title}`}>
      {story.acts.map(({ id, number, title }) => {
        const act = timedById.get(id);
        // The next one waits until the one before has its outcome.
        const isNow = act !== undefined && isInProgress(act) && !timed.some(isAwaiting);
        const looks = [isNow && 'is-now', act && isOver(act, nowMin, status) && 'is-done'];
        return (
          <button
            key={id}
            type="button"
            className={[...looks, id === litId && 'is-lit'].filter(Boolean).join(' ')}
            aria-pressed={id === litId}
            data-act-drop={id}
            title={`${title}: click to light its cards on the board; drop a card here to mark it`}
            onClick={() => light(id)}
          >
            <i>{romanNumeral(number)}</i>
            <b>{title}</b>
            {isNow && <em>now</em>}
            <span>{counted(counts.get(id) ?? 0, 'card')}</span>
          </button>
        );
      })}
    </fieldset>
  );
}
