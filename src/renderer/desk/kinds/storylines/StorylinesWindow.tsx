import { StorylineDialog } from '@renderer/board/story/StorylineDialog';
import { AddByName, Empty, Icon, IconButton, openDialog } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import {
  romanNumeral,
  STORYLINE_STATUS_LABELS,
  storylineEmblem,
} from '@shared/board/storylineLooks';
import type { DeskStoryline } from '@shared/desk/deskView';
import { Pencil } from 'lucide-react';
import { TarotCard } from './TarotCard';

/** The stories of the campaign, laid out like cards. */
export function StorylinesWindow() {
  const storylines = useAnswer('desk:view')?.storylines;
  if (!storylines) return null;
  return (
    <>
      {storylines.length === 0 ? (
        <Empty emblem="story-wheel" title="No storylines yet">
          Each gets a board of its own, and acts on the timeline.
        </Empty>
      ) : (
        <ul className="tarots">
          {storylines.map((storyline, i) => (
            <li key={storyline.storylineId} className="pointable">
              <StorylineCard storyline={storyline} place={i + 1} />
            </li>
          ))}
        </ul>
      )}
      <AddByName label="Storyline title" onAdd={addStoryline}>
        + New storyline
      </AddByName>
    </>
  );
}

async function addStoryline(title: string) {
  const added = await act('storyline:create', { title });
  if (added) say(`Added storyline ${title}. Its cards live on its own board view.`);
  return added;
}

function StorylineCard({ storyline, place }: { storyline: DeskStoryline; place: number }) {
  const { boardId, storylineId, title, statusNow, isMajor, emblem, colour, cardCount } = storyline;
  const statusLabel = STORYLINE_STATUS_LABELS[statusNow];
  const open = () => void useWindow.getState().showBoard(boardId);
  const edit = () =>
    openDialog((onClose) => (
      <StorylineDialog open onClose={onClose} storylineId={storylineId} detail={storyline} />
    ));
  return (
    <>
      <TarotCard
        numeral={romanNumeral(place)}
        art={<Icon icon={`story-${storylineEmblem(storylineId, emblem)}`} className="art" />}
        title={title}
        subtitle={isMajor ? `Major · ${statusLabel}` : statusLabel}
        footer={counted(cardCount, 'card')}
        dimmed={statusNow === 'concluded'}
        colour={colour ?? undefined}
        onClick={isBuilt('board') ? open : undefined}
        label={`Open storyline ${title} on the board`}
      />
      <IconButton
        icon={Pencil}
        className="when-pointed"
        label={`Edit storyline ${title}`}
        title="Edit storyline"
        onClick={edit}
      />
    </>
  );
}
