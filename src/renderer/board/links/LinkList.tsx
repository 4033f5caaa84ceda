import { LongList } from '@renderer/kit';
import type { RelationshipView } from '@shared/board/links';
import { LINK_ROW_PX, LinkRow } from './LinkRow';

export const LinkList = ({ label, links }: { label: string; links: RelationshipView[] }) => (
  <LongList label={label} items={links} rowPx={LINK_ROW_PX}>
    {(link) => <LinkRow key={link.id} link={link} />}
  </LongList>
);
