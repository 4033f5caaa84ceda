import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { textOf } from '@shared/cards/cards';

const COMPANIONS = Symbol('companions');

/** The character whose companion a creature is: their sheet ties them together. */
export function companionOf(
  campaign: Campaign,
  { id, attributes }: Pick<TableRows['entity'], 'id' | 'attributes'>,
): string | undefined {
  const owners = campaign.whileSame(['relationship', 'entity'], COMPANIONS, () => {
    const ties = campaign.rows('relationship', "type = 'COMPANION' AND status = 'active'");
    return new Map(
      ties
        .filter(({ source_id }) => campaign.row('entity', source_id)?.type === 'PC')
        .map((tie) => [tie.target_id, tie.source_id]),
    );
  });
  // One that was made stronger for an encounter is still the same animal.
  return owners.get(id) ?? owners.get(textOf(attributes, 'adjusted_from'));
}
