import type { Campaign } from '@main/campaign';
import type { KnowledgeField } from '@shared/store/cardTypes';

/** What the party knows of each card, by card id. What it learns only later isn't known yet. */
export function knownFields(campaign: Campaign): Map<string, Set<KnowledgeField>> {
  const rows = campaign.db
    .prepare<[number], { entity_id: string; field: KnowledgeField }>(
      "SELECT entity_id, field FROM knowledge WHERE status = 'active' AND known_from_min <= ?",
    )
    .all(campaign.clockMin());
  const known = new Map<string, Set<KnowledgeField>>();
  for (const { entity_id, field } of rows) {
    known.set(entity_id, (known.get(entity_id) ?? new Set()).add(field));
  }
  return known;
}
