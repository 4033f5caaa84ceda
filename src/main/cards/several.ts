import type { Campaign } from '@main/campaign';
import type { BoardChange } from '@shared/cards/requests';

export const severalOperations = {
  /** Several changes of cards as one step: all of them, or none. */
  many(this: Campaign, label: string, changes: BoardChange[]): void {
    this.log.many(label, () => {
      for (const change of changes) apply(this, change);
    });
  },
};

function apply(campaign: Campaign, change: BoardChange): void {
  switch (change.op) {
    case 'status':
      campaign.setEntityStatus(change.id, change.status);
      break;
    case 'colour':
      campaign.updateEntity(change.id, { attributes: { colour: change.colour } });
      break;
    case 'hidden':
      campaign.setHidden('entity', change.id, change.hidden);
      break;
    case 'storyline': {
      const { entityId, storylineId, on, position } = change;
      if (on) campaign.addToStoryline(entityId, storylineId, position);
      else campaign.removeFromStoryline(entityId, storylineId);
      break;
    }
    case 'act':
      campaign.setActMark(change.entityId, change.actId, change.on);
      break;
    case 'takeOff':
      campaign.setNoteStatus(change.itemId, 'defunct');
      break;
    case 'removeLink':
      campaign.setRelationshipStatus(change.id, 'defunct');
      break;
    default:
      change satisfies never;
  }
}
