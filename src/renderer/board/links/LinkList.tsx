import { LongList } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { linkKind } from '@shared/board/linkLabels';
import type { RelationshipView } from '@shared/board/links';
import type { CardRef } from '@shared/cards/cards';
import { useCallback, useMemo } from 'react';
import { LINK_ROW_PX, LinkRow } from './LinkRow';

interface LinkListProps {
  label: string;
  links: readonly RelationshipView[];
  /** By the link's id: the cards at their ends that aren't on this board. */
  elsewhere?: ReadonlyMap<string, CardRef>;
}

export function LinkList({ label, links, elsewhere }: LinkListProps) {
  const knownIds = useAnswer('relationship:known');
  const known = useMemo(() => new Set(knownIds), [knownIds]);
  const focusId = useWindow((s) => s.linkFocus);
  const selectedId = useWindow((s) => (s.selection?.kind === 'string' ? s.selection.id : null));
  /** A plain link is one line, until it is picked. */
  const isPlain = useCallback(
    (link: RelationshipView) =>
      linkKind(link) === 'connection' &&
      !link.description &&
      !known.has(link.id) &&
      ![focusId, selectedId].includes(link.id),
    [known, focusId, selectedId],
  );
  const rowPx = useCallback(
    (link: RelationshipView) => (isPlain(link) ? LINK_ROW_PX.plain : LINK_ROW_PX.whole),
    [isPlain],
  );
  return (
    <LongList label={label} items={links} rowPx={rowPx}>
      {(link) => (
        <LinkRow
          key={link.id}
          link={link}
          isKnown={known.has(link.id)}
          isPlain={isPlain(link)}
          elsewhere={elsewhere?.get(link.id)}
        />
      )}
    </LongList>
  );
}
