import type { Campaign } from '@main/campaign';
import { readStory } from '@shared/combat/encounterStory';

export const encounterStoryOperations = {
  /** The card of a person or thing of the story: the one it has, else a new one. */
  encounterStoryCard(
    this: Campaign,
    encounterId: string,
    kind: 'npc' | 'item',
    rowId: string,
  ): string {
    const { name: encounter, attributes } = this.entityRow(encounterId);
    const story = readStory(attributes.story);
    const lines = kind === 'npc' ? story.npcs : story.items;
    const line = lines.find(({ id }) => id === rowId);
    if (!line) throw new Error('That line is no longer in the encounter');
    if (line.entityId) return line.entityId;

    const count = story.items.find(({ id }) => id === rowId)?.count ?? 1;
    const told = (count > 1 ? `${count} × ${line.notes}` : line.notes).trim();
    const summary = told || `From the encounter ${encounter}`;
    return this.log.run(`Made a card for ${line.name} (${encounter})`, (write) => {
      const id = this.insertEntity(write, {
        type: kind === 'npc' ? 'NPC' : 'ITEM',
        name: line.name.trim() || (kind === 'npc' ? 'Someone' : 'Something'),
        attributes: { summary },
        boardId: this.globalBoard().id,
        position: this.freeGlobalSpot(),
      });
      line.entityId = id;
      write.update('entity', encounterId, { attributes: { ...attributes, story } });
      return id;
    });
  },
};
