import type { Campaign } from '@main/campaign';
import { putCardAt } from '@main/cards/whereCard';
import { type CardCopy, srdCopy } from '@main/rulebooks/srdView';
import type { Writer } from '@main/store/writer';
import { isRecord } from '@shared/basics/isRecord';
import type { DraftInput, ProposalsInput } from '@shared/combat/creatureRequests';
import { changeCreatures, putCreature } from './encounterCreatures';
import { NEW_ENCOUNTER } from './encounters';

/** Fills encounters with creatures of the rules, each copied into the campaign once. */
export const srdCreatureOperations = {
  addSrdToEncounter(
    this: Campaign,
    encounterId: string,
    groups: readonly { key: string; count: number }[],
  ): void {
    const told = groups.map(({ key, count }) => `${count} × ${srdCopy(key).name}`).join(', ');
    const cardFor = copier(this, 'active');
    changeCreatures(
      this,
      encounterId,
      `Added ${told} to ${this.entityRow(encounterId).name}`,
      (write) => {
        for (const { key, count } of groups) {
          putCreature(this, write, encounterId, cardFor(write, key), count);
        }
      },
    );
  },

  /** What an AI service proposed. Notes and tactics that are there already stay. */
  addEncounterProposals(this: Campaign, { encounterId, items, tactics, source }: ProposalsInput) {
    const encounter = this.entityRow(encounterId);
    const told = items.map(({ count, name }) => `${count} × ${name}`).join(', ');
    const cardFor = copier(this, 'stashed');
    changeCreatures(this, encounterId, `AI built ${encounter.name}: ${told}`, (write) => {
      for (const item of items) {
        const entityId = item.srdKey
          ? cardFor(write, item.srdKey)
          : newCreature(this, write, item, source);
        const row = putCreature(this, write, encounterId, entityId, item.count);
        if (item.notes && !row.notes) {
          write.update('encounter_creature', row.id, { notes: item.notes });
        }
      }
      const { attributes } = this.entityRow(encounterId);
      if (tactics && !String(attributes.tactics ?? '').trim()) {
        write.update('entity', encounterId, { attributes: { ...attributes, tactics } });
      }
    });
  },

  /** Keeps an encounter that was put together; answers its id. */
  keepEncounterDraft(this: Campaign, draft: DraftInput, stash: boolean): string {
    const label = `${stash ? 'Saved encounter' : 'Put on the board'}: ${draft.name}`;
    const inPlay = new Set(this.cardsInPlay().map(({ id }) => id));
    const cardFor = copier(this, 'stashed');
    return this.log.run(label, (write) => {
      const { name, difficulty: target, tactics, scene, story } = draft;
      const attributes = {
        ...NEW_ENCOUNTER,
        target,
        tactics,
        scene,
        generated: true,
        ...(story && { story }),
      };
      const card = { type: 'ENCOUNTER', name, attributes } as const;
      const id = this.insertEntity(
        write,
        stash ? { ...card, place: false } : { ...card, ...freePlace(this) },
      );
      if (draft.locationId && inPlay.has(draft.locationId)) {
        putCardAt(this, write, id, this.entityRow(draft.locationId));
      }
      for (const { key, count, notes } of draft.groups) {
        const row = putCreature(this, write, id, cardFor(write, key), count);
        if (notes) write.update('encounter_creature', row.id, { notes });
      }
      for (const { entityId, count } of draft.include) {
        if (inPlay.has(entityId)) putCreature(this, write, id, entityId, count);
      }
      return id;
    });
  },
};

const freePlace = (campaign: Campaign) => ({
  boardId: campaign.globalBoard().id,
  position: campaign.freeGlobalSpot(),
});

/** Answers the card of a creature of the rules: the copy that is there already, else a new one. */
function copier(campaign: Campaign, status: 'active' | 'stashed') {
  const copies = new Map<string, string>();
  for (const { id, type, name, attributes } of campaign.cardsInPlay()) {
    const { source } = attributes;
    if (type !== 'MONSTER' || !isRecord(source) || typeof source.key !== 'string') continue;
    // One that was renamed or made stronger is a creature of its own.
    const place = `${source.key}\n${name}`;
    if (!copies.has(place)) copies.set(place, id);
  }
  return (write: Writer, key: string): string => {
    const copy: CardCopy = srdCopy(key);
    const place = `${key}\n${copy.name}`;
    const id =
      copies.get(place) ??
      campaign.insertEntity(write, { ...copy, status, ...freePlace(campaign) });
    copies.set(place, id);
    return id;
  };
}

/** Made up by an AI service. */
function newCreature(
  campaign: Campaign,
  write: Writer,
  { name, notes, statblock, actions = [] }: ProposalsInput['items'][number],
  source: string,
): string {
  return campaign.insertEntity(write, {
    type: 'MONSTER',
    name,
    status: 'stashed',
    attributes: { statblock, summary: notes, ai_filled: { statblock: source } },
    abilities: actions.map((action) => ({
      ...action,
      macroText: '',
      showTokenAction: true,
      showMacroBar: false,
    })),
    ...freePlace(campaign),
  });
}
