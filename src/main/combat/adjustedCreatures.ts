import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';
import { textOf } from '@shared/cards/cards';
import { CR_STEPS, crStep } from '@shared/stats/challengeRatings';
import { changeRating } from '@shared/stats/changedRating';
import { readStatBlock } from '@shared/store/statBlock';
import { changeCreatures, creatureRow } from './encounterCreatures';
import { refitFighters } from './runningFights';

export const adjustedCreatureOperations = {
  /** Makes creatures one challenge rating stronger or weaker, in this encounter only. */
  adjustEncounterCr(this: Campaign, encounterId: string, entityIds: string[], step: 1 | -1): void {
    const verb = step === 1 ? 'Raised' : 'Lowered';
    const label = `${verb} the challenge rating in ${this.entityRow(encounterId).name}`;
    changeCreatures(this, encounterId, label, (write) => {
      for (const entityId of entityIds) adjust(this, write, encounterId, entityId, step);
    });
  },
};

/** What can't be adjusted stays as it is. */
function adjust(
  campaign: Campaign,
  write: Writer,
  encounterId: string,
  entityId: string,
  step: 1 | -1,
): void {
  const card = campaign.entityRow(entityId);
  const { attributes } = card;
  const row = creatureRow(campaign, encounterId, entityId);
  const block = readStatBlock(attributes.statblock);
  const from = block && crStep(block.cr);
  const cr = from === null ? undefined : CR_STEPS[from + step];
  if (!row || !block || !cr) return;

  const abilities = campaign.abilitiesOf(entityId);
  const scaled = changeRating({ statblock: block, abilities }, cr, attributes.original_creature);
  const numbers = { statblock: scaled.statblock, original_creature: scaled.original };
  const baseName = textOf(attributes, 'adjusted_from_name') || card.name;
  const name = scaled.original ? `${baseName} (CR ${cr})` : baseName;
  if (isOnlyHere(campaign, encounterId, card)) {
    write.update('entity', entityId, { name, attributes: { ...attributes, ...numbers } });
    for (const { id, description, macroText } of scaled.abilities) {
      write.update('ability', id, { description, macro_text: macroText });
    }
    refitFighters(campaign, write, encounterId, card, entityId);
    return;
  }
  const copy = campaign.insertEntity(write, {
    type: card.type,
    name,
    status: 'stashed',
    tags: card.tags,
    attributes: {
      ...attributes,
      ...numbers,
      source: null,
      adjusted_for: encounterId,
      adjusted_from: textOf(attributes, 'adjusted_from') || entityId,
      adjusted_from_name: baseName,
    },
    abilities: [...scaled.abilities],
    boardId: campaign.globalBoard().id,
    position: campaign.freeGlobalSpot(),
  });
  write.update('encounter_creature', row.id, { entity_id: copy });
  refitFighters(campaign, write, encounterId, card, copy);
}

/** A copy made for this encounter, which no other one has taken over since. */
function isOnlyHere(
  campaign: Campaign,
  encounterId: string,
  { id, attributes }: { id: string; attributes: Record<string, unknown> },
): boolean {
  const isElsewhere = "entity_id = ? AND encounter_id != ? AND status = 'active' LIMIT 1";
  return (
    attributes.adjusted_for === encounterId &&
    campaign.rows('encounter_creature', isElsewhere, id, encounterId).length === 0
  );
}
