import { LongList } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import type { RelationshipView } from '@shared/board/links';
import type { CardRef } from '@shared/cards/cards';
import { useMemo } from 'react';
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
  return (
    <LongList label={label} items={links} rowPx={LINK_ROW_PX}>
      {(link) => (
        <LinkRow
          key={link.id}
          link={link}
          isKnown={known.has(link.id)}
          elsewhere={elsewhere?.get(link.id)}
        />
      )}
    </LongList>
  );
}
