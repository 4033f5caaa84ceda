import { AddForm, Button } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { isBuilt } from '@renderer/store/screens';
import { act, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { useMemo, useRef, useState } from 'react';
import type { PanelProps } from '../screen/SidePanel';
import { StoryEntry } from './StoryEntry';
import { countCards, type Story, storiesOf } from './stories';
import { useAtRest } from './useAtRest';
import { useStatusesNow, useTimedActs } from './useTimedActs';

/** The storylines with their acts: what runs now, what comes next, and which cards take part. */
export function StoryPanel(props: PanelProps) {
  const cardId = useAtRest(props.cardId);
  const boards = useWindow((s) => s.view!.boards);
  const acts = useWindow((s) => s.view!.acts);
  const cards = useWindow((s) => s.view!.entities);
  const stories = useMemo(() => storiesOf({ boards, acts }), [boards, acts]);
  const counts = useMemo(() => countCards(cards), [cards]);
  const timed = useTimedActs();
  const statuses = useStatusesNow();
  const [addingTo, setAddingTo] = useState<string | null>(null);
  const [isUnfolded, setUnfolded] = useState(false);
  const focusId = useWindow((s) => s.storyFocus?.storylineId);

  const card = cardId ? findById(cards, cardId) : undefined;
  const own = stories.filter(({ id }) => card?.storylineIds.includes(id));
  const others = stories.filter((story) => !own.includes(story));
  const isOpen = isUnfolded || own.length === 0;
  /** What greys out the board, or is being added to, stays in sight whichever card is selected. */
  const isInUse = ({ id }: Story) => id === focusId || id === addingTo;
  const { goTo } = useWindow.getState();

  const heading = useRef<HTMLHeadingElement>(null);
  const ownIds = card ? own.map(({ id }) => id).join() : null;
  const seenIds = useRef(ownIds);
  useOnNew(card?.id, () => {
    // From card to card of one storyline the list stays, so that act after act can be ticked.
    if (ownIds !== seenIds.current && !addingTo) {
      heading.current?.scrollIntoView({ block: 'nearest' });
    }
    seenIds.current = ownIds;
  });

  const entry = (story: Story) => (
    <StoryEntry
      key={story.id}
      story={story}
      card={card}
      counts={counts}
      timed={timed && (timed.get(story.id) ?? [])}
      statusNow={statuses.get(story.id)}
      isAdding={addingTo === story.id}
      onAdding={(on) => setAddingTo(on ? story.id : null)}
    />
  );
  return (
    <>
      <h3 className="section">Storylines</h3>
      {stories.length === 0 && <p className="hint">No storylines yet: add one below.</p>}
      {card && (
        <h4 ref={heading} className="story-card">
          <b>{card.name}</b> is in{own.length === 0 && ' no storyline yet'}
        </h4>
      )}
      {/* One list: an act that is being named keeps its name when another card is selected. */}
      {[
        ...own.map(entry),
        card && others.length > 0 && (
          <Button
            key="others"
            look="link"
            aria-expanded={isOpen}
            onClick={() => setUnfolded(!isUnfolded)}
          >
            {isOpen ? '▾' : '▸'} Other storylines ({others.length})
          </Button>
        ),
        ...others.filter((story) => !card || isOpen || isInUse(story)).map(entry),
      ]}
      <AddForm
        label="New storyline title"
        placeholder="New storyline"
        onAdd={(title) => act('storyline:create', { title })}
      />
      {isBuilt('timeline') && (
        <p className="hint">
          Acts are the Timeline’s acts: times, outcomes and triggers are set there.{' '}
          <Button look="link" onClick={() => void goTo('timeline')}>
            Open the Timeline
          </Button>
        </p>
      )}
    </>
  );
}
