import { ByAi } from '@renderer/ai/ByAi';
import { Button, glide, IconButton, useOnce, WebAddressWarning } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import type { DraftInput } from '@shared/combat/creatureRequests';
import { X } from 'lucide-react';
import { type ReactNode, useEffect, useRef } from 'react';
import { TARGETS } from '../beam';
import { StoryInShort } from '../story/StoryInShort';
import { DraftFoes } from './DraftFoes';

interface EncounterDraftCardProps {
  draft: DraftInput;
  /** The button for another one. */
  again: ReactNode;
  /** It was kept, or isn't wanted. */
  onDone: () => void;
}

/** A suggested encounter, to keep or to try again. */
export function EncounterDraftCard({ draft, again, onDone }: EncounterDraftCardProps) {
  const { difficulty, totalXp, budget, source, story, tactics } = draft;
  const card = useRef<HTMLElement>(null);
  // Among the planned encounters it comes in below the edge of the window.
  // biome-ignore lint/correctness/useExhaustiveDependencies: at every new draft
  useEffect(() => {
    card.current!.scrollIntoView({ block: 'nearest', behavior: glide() });
  }, [draft]);
  const [keep, isKeeping] = useOnce(async (stash: boolean) => {
    const { openEncounter } = useWindow.getState();
    const id = await act('encounter:keepDraft', { draft, stash });
    if (!id) return;
    onDone();
    await openEncounter(id);
  });
  return (
    <section ref={card} className="made on-paper" aria-label="Suggested encounter">
      <header>
        {source ? (
          <ByAi source={source} />
        ) : (
          <p className="made-state">Suggested · not saved yet</p>
        )}
        <IconButton icon={X} label="Discard" onClick={onDone} />
      </header>
      <div className="made-body" role="status">
        {source && <WebAddressWarning of={draft} />}
        <DraftFoes draft={draft}>
          {TARGETS.find(({ value }) => value === difficulty)!.label} · {withCommas(totalXp)} of{' '}
          {withCommas(budget)} XP
        </DraftFoes>
        {story && <StoryInShort story={story} />}
        {tactics && <p className="hint">Tactics: {tactics}</p>}
      </div>
      <footer>
        {again}
        <Button
          title="Opens it with everything editable, and keeps it off the board"
          disabled={isKeeping}
          onClick={() => void keep(true)}
        >
          Edit encounter
        </Button>
        <Button
          look="main"
          title="Opens it with everything editable, and puts its card on the board"
          disabled={isKeeping}
          onClick={() => void keep(false)}
        >
          Put on the board
        </Button>
      </footer>
    </section>
  );
}
