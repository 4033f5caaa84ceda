import { Badge, Button, briefColour, IconButton, Layer, useTypeColour } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { X } from 'lucide-react';

/** A look at the card behind a linked word, without leaving the screen. */
export function LinkedCardNote() {
  const id = useWindow((s) => s.linkCard);
  const card = useWindow((s) => s.wordLinks?.cards.find((card) => card.id === id));
  const colourOf = useTypeColour();
  if (!card) return null;

  const { showOnBoard, openSheet } = useWindow.getState();
  const goTo = (go: (id: string) => Promise<void>) => () => {
    close();
    void go(card.id);
  };
  const type = card.encounter ? 'ENCOUNTER' : card.type;
  return (
    <Layer onClose={close}>
      <aside className="parchment-note linked-card" aria-label={card.name}>
        <header>
          <Badge colour={briefColour(card, colourOf)}>{TYPE_LABELS[type]}</Badge>
          <span className="grow" />
          <IconButton icon={X} label="Close" onClick={close} />
        </header>
        <h2>{card.name}</h2>
        {card.summary && <p>{card.summary}</p>}
        {card.location && <p className="hint">Location: {card.location}</p>}
        <div className="btn-row">
          {isBuilt('sheet') && <Button onClick={goTo(openSheet)}>Open full sheet</Button>}
          {isBuilt('board') && <Button onClick={goTo(showOnBoard)}>Show on the board</Button>}
        </div>
      </aside>
    </Layer>
  );
}

const close = () => useWindow.setState({ linkCard: null });
