import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { textOf } from '@shared/cards/cards';

type Card = Pick<TableRows['entity'], 'id' | 'attributes'>;

/* An encounter's card tells who is met in their lair. */

const metInLair = ({ attributes: { in_lair: all } }: Card): unknown[] =>
  Array.isArray(all) ? all : [];

/** A stronger or weaker copy lives where its original does. */
const dwellerOf = ({ id, attributes }: Card) => textOf(attributes, 'adjusted_from') || id;

export const isInLair = (encounter: Card, creature: Card): boolean =>
  metInLair(encounter).includes(dwellerOf(creature));

/** Within the caller's step. */
export function noteLair(
  campaign: Campaign,
  write: Writer,
  encounterId: string,
  creatureId: string,
  isThere: boolean,
): void {
  const encounter = campaign.entityRow(encounterId);
  const dweller = dwellerOf(campaign.entityRow(creatureId));
  const others = metInLair(encounter).filter((id) => id !== dweller);
  const attributes = { ...encounter.attributes, in_lair: isThere ? [...others, dweller] : others };
  write.update('entity', encounterId, { attributes });
}
