import { srdCopy } from '@main/rulebooks/srdView';
import type { HandlersFor } from '@main/shell/handlers';
import type { statsRequests } from '@shared/stats/requests';
import { statsAiHandlers } from './ai/handlers';

export const statsHandlers: HandlersFor<typeof statsRequests> = {
  ...statsAiHandlers,
  'entity:scaleCr': ({ entityId, cr }, { campaign }) => campaign.scaleCr(entityId, cr),
  'entity:copyNumbers': ({ entityId, key }, { campaign }) =>
    campaign.copyNumbers(entityId, srdCopy(key)),
  'entity:applyStatBlock': ({ entityId, statblock, actions, source }, { campaign }) =>
    campaign.applyStatBlock(entityId, statblock, actions, source),
  'entity:applyCharSheet': (sheet, { campaign }) => campaign.applyCharSheet(sheet),
  'card:applyFill': ({ entityId, fields, source, srdKey }, { campaign }) =>
    campaign.applyFill(entityId, fields, source, srdKey === null ? null : srdCopy(srdKey)),

  'party:setHp': ({ entityId, hp, max }, { campaign }) => campaign.setHp(entityId, hp, max),
  'party:changeHp': ({ entityId, by }, { campaign }) => campaign.changeHp(entityId, by),
  'party:rest': ({ kind }, { campaign }) => campaign.rest(kind),
  'party:omen': ({ entityId, action }, { campaign }) => campaign.setOmen(entityId, action),
};
