import { AddForm, Button, CheckBox, ColourInput } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { act, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import {
  PLAIN_STORYLINE_COLOUR,
  romanNumeral,
  STORYLINE_STATUS_LABELS,
} from '@shared/board/storylineLooks';
import { dayOfMinutes } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import type { EntityView } from '@shared/cards/cards';
import type { StorylineStatus } from '@shared/store/story';
import { newActTimes } from '@shared/timeline/acts';
import type { ActView } from '@shared/timeline/view';
import type { CSSProperties } from 'react';
import { editStoryline } from '../menus/storylineMenu';
import { ActButtons } from './ActButtons';
import { askHowItEnded } from './askHowItEnded';
import type { Story } from './stories';
import { isAwaiting, storyNow } from './storyNow';
import { loadTimedActs } from './useTimedActs';

interface StoryEntryProps {
  story: Story;
  /** The card that is selected on the board. */
  card: EntityView | undefined;
  /** How many cards there are, by the id of the storyline or act. */
  counts: ReadonlyMap<string, number>;
  /** Its acts on the campaign clock; null while that isn't known. */
  timed: readonly ActView[] | null;
  /** What triggers have made of it by now; left out while that isn't known. */
  statusNow?: StorylineStatus;
  /** A new act is being named. */
  isAdding: boolean;
  onAdding: (on: boolean) => void;
}

/** A storyline with its acts, and the ways into it. */
export function StoryEntry({
  story,
  card,
  counts,
  timed,
  isAdding,
  onAdding,
  ...props
}: StoryEntryProps) {
  const { id, boardId, summary, acts } = story;
  const { title, isMajor } = summary;
  const status = props.statusNow ?? summary.status;
  const colour = summary.colour ?? PLAIN_STORYLINE_COLOUR;
  const nowMin = useWindow((s) => s.info?.clockMin ?? 0);
  const def = useWindow((s) => s.calendar?.def);
  const focus = useWindow((s) => (s.storyFocus?.storylineId === id ? s.storyFocus : null));
  const isLit = focus !== null && !focus.actId;
  const line = timed && storyNow(timed, nowMin, status);
  const ended = timed?.find(isAwaiting);
  const { showBoard, goTo } = useWindow.getState();

  return (
    <section
      className={focus ? 'story is-focus' : 'story'}
      aria-label={title}
      style={{ '--sc': colour } as CSSProperties}
    >
      <header>
        <ColourInput
          value={colour}
          onCommit={(colour) => act('storyline:update', { storylineId: id, patch: { colour } })}
          label={`Colour for ${title}`}
        />
        <h4>{title}</h4>
        <span className="hint" title={counted(counts.get(id) ?? 0, 'card')}>
          {isMajor ? 'Major' : 'Minor'} · {STORYLINE_STATUS_LABELS[status]}
          {status !== summary.status && ' after a trigger'}
        </span>
      </header>
      {line && <p className="story-now">{line.now}</p>}
      {ended && (
        <Button look="link" onClick={() => void askHowItEnded(ended.id)}>
          Say how it ended…
        </Button>
      )}
      {line?.next && <p className="hint">{line.next}</p>}
      {acts.length > 0 && (
        <ActButtons
          story={story}
          status={status}
          timed={timed ?? []}
          nowMin={nowMin}
          counts={counts}
        />
      )}
      {card && acts.length > 0 && <ActTicks card={card} acts={acts} />}
      <div className="btn-row">
        <Button
          pressed={isLit}
          title={isLit ? 'Show the whole board again' : 'Grey out the cards outside this storyline'}
          onClick={() => useWindow.setState({ storyFocus: isLit ? null : { storylineId: id } })}
        >
          Focus
        </Button>
        <Button title="Open its own board" onClick={() => void showBoard(boardId)}>
          Board
        </Button>
        {isBuilt('timeline') && (
          <Button
            onClick={() => {
              useWindow.setState({ timelineFocus: id });
              void goTo('timeline');
            }}
          >
            Timeline
          </Button>
        )}
        <Button onClick={() => editStoryline(id, summary)}>Edit</Button>
        {!isAdding && <Button onClick={() => onAdding(true)}>+ Act</Button>}
      </div>
      {isAdding && (
        <>
          <AddForm
            label="Act title"
            onAdd={(title) => addAct(id, title)}
            onCancel={() => onAdding(false)}
          />
          {timed && def && (
            <p className="hint">
              Lasts one day, until{' '}
              {formatDay(def, dayOfMinutes(newActTimes(timed, nowMin).endMin), false)}. The timeline
              changes that.
            </p>
          )}
        </>
      )}
    </section>
  );
}

function ActTicks({ card, acts }: { card: EntityView; acts: Story['acts'] }) {
  const isMarked = (actId: string) => card.acts.some((mark) => mark.actId === actId);
  return (
    <div className="act-ticks">
      <span className="hint">{card.name}’s acts:</span>
      {acts.map(({ id, number, title }) => (
        <CheckBox
          key={id}
          title={title}
          checked={isMarked(id)}
          onChange={(on) => void act('act:mark', { entityId: card.id, actId: id, on })}
        >
          {romanNumeral(number)}
        </CheckBox>
      ))}
    </div>
  );
}

async function addAct(storylineId: string, title: string): Promise<string | undefined> {
  const planned = (await loadTimedActs())?.get(storylineId) ?? [];
  const { info } = useWindow.getState();
  const times = newActTimes(planned, info?.clockMin ?? 0);
  const added = await act('act:create', { storylineId, title, ...times });
  return added ?? undefined;
}
