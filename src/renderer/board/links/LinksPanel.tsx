import { Button, Fold, useMenu } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import type { BoardView } from '@shared/board/boards';
import type { RelationshipView } from '@shared/board/links';
import { useMemo } from 'react';
import type { PanelProps } from '../screen/SidePanel';
import { BoardLinks } from './BoardLinks';
import { LinkList } from './LinkList';
import { inOrder } from './linkLists';
import { shownMenu } from './shownMenu';
import { useLinksElsewhere } from './useLinksElsewhere';

/** The links of the selected card, then those of the whole board, and the kinds of link. */
export function LinksPanel({ cardId }: PanelProps) {
  const card = useWindow((s) => (cardId ? findById(s.view!.entities, cardId) : undefined));
  const { button, menu } = useMenu('View', shownMenu);
  return (
    <>
      <header className="links-head">
        <h3 className="section">{card ? `Links of ${card.name}` : 'Links on this board'}</h3>
        <Button
          {...button}
          title="Highlights these on the board while Links is open; the rest is greyed out"
        >
          View ▾
        </Button>
        {menu}
      </header>
      {card ? (
        <>
          <CardLinks cardId={card.id} />
          <Fold label="Show all links">
            <BoardLinks />
          </Fold>
        </>
      ) : (
        <BoardLinks />
      )}
    </>
  );
}

function CardLinks({ cardId }: { cardId: string }) {
  const view = useWindow((s) => s.view!);
  const others = useLinksElsewhere(cardId);
  const links = useMemo(
    () => [...linksOf(view, cardId), ...others.map(({ link }) => link)],
    [view, cardId, others],
  );
  const elsewhere = useMemo(
    () => new Map(others.map(({ link, other }) => [link.id, other])),
    [others],
  );
  if (links.length > 0) {
    return <LinkList label="Links of this card" links={links} elsewhere={elsewhere} />;
  }
  return (
    <p className="hint">
      No links on this card yet. Drag its round pin to another card to link them.
    </p>
  );
}

function linksOf({ relationships, entities }: BoardView, cardId: string): RelationshipView[] {
  const own = relationships.filter((link) => [link.sourceId, link.targetId].includes(cardId));
  return inOrder(own, (id) => findById(entities, id)?.name ?? '?');
}
