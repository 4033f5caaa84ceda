import type { Campaign } from '@main/campaign';
import { byName } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import type { LinkElsewhere } from '@shared/board/links';

/** A card's links to cards that don't stand on this board, by the other card's name. */
export function linksElsewhere(
  campaign: Campaign,
  { entityId, boardId }: { entityId: string; boardId: string },
): LinkElsewhere[] {
  const { entities } = campaign.boardView(boardId);
  const links = campaign.rows(
    'relationship',
    "(source_id = ? OR target_id = ?) AND status = 'active' AND (board_id IS NULL OR board_id = ?)",
    entityId,
    entityId,
    campaign.boardOfNewLinks(boardId),
  );
  const secrets = campaign.secretMap();
  const cards = campaign.cardRefs();
  return links
    .flatMap((link) => {
      const other = findById(cards, link.source_id === entityId ? link.target_id : link.source_id);
      const isElsewhere = other && !findById(entities, other.id);
      return isElsewhere ? { link: campaign.toRelationshipView(link, secrets), other } : [];
    })
    .sort((a, b) => byName(a.other, b.other));
}

export const knownLinkIds = (campaign: Campaign): string[] => [...campaign.knownLinks().keys()];
