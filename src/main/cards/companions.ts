import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { textOf } from '@shared/cards/cards';

const COMPANIONS = Symbol('companions');

/** The character whose companion a creature is: their sheet ties them together. */
export function companionOf(
  campaign: Campaign,
  { id, attributes }: Pick<TableRows['entity'], 'id' | 'attributes'>,
): string | undefined {
  const owners = ownersOf(campaign);
  // One that was made stronger for an encounter is still the same animal.
  return owners.get(id) ?? owners.get(textOf(attributes, 'adjusted_from'));
}

/** The companions' cards, by whose they are. */
const ownersOf = (campaign: Campaign): ReadonlyMap<string, string> =>
  campaign.whileSame(['relationship', 'entity'], COMPANIONS, () => {
    const ties = campaign.rows('relationship', "type = 'COMPANION' AND status = 'active'");
    return new Map(
      ties
        .filter(({ source_id }) => campaign.row('entity', source_id)?.type === 'PC')
        .map((tie) => [tie.target_id, tie.source_id]),
    );
  });

/** The companions of these characters, as far as they are still there. */
export function companionsOf(campaign: Campaign, characterIds: readonly string[]) {
  return [...ownersOf(campaign)].flatMap(([id, owner]) => {
    const card = campaign.row('entity', id);
    return card && card.status !== 'defunct' && characterIds.includes(owner) ? [card] : [];
  });
}
