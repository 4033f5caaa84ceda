import { act } from '@renderer/store/useWindow';
import type { RemovedKind, RemovedThing } from './removedThings';

/** Cards and secrets come back with their links. */
export const bringBackLabel = (kind: RemovedKind): string =>
  kind === 'entity' || kind === 'secret' ? 'Revive' : 'Restore';

/** Takes a thing out of History, to where it was. */
export function bringBack({ kind, id }: RemovedThing): Promise<unknown> {
  const status = 'active';
  switch (kind) {
    case 'entity':
      return act('entity:setStatus', { id, status });
    case 'secret':
      return act('secret:revive', { id });
    case 'string':
      return act('relationship:setStatus', { id, status });
    case 'note':
      return act('note:setStatus', { itemId: id, status });
    case 'storyline':
      return act('storyline:setRemoved', { storylineId: id, removed: false });
    case 'act':
      return act('act:setStatus', { id, status });
    case 'outcome':
      return act('outcome:setStatus', { id, status });
    case 'trigger':
      return act('trigger:setStatus', { id, status });
    case 'map':
      return act('map:setStatus', { mapId: id, status });
    case 'region':
      return act('region:setStatus', { id, status });
    case 'group':
      return act('group:update', { groupId: id, removed: false });
    case 'token':
      return act('token:setRemoved', { entityId: id, removed: false });
    case 'style':
      return act('style:setStatus', { id, status });
    case 'event':
      return act('calendar:setEventRemoved', { id, removed: false });
    case 'moon':
      return act('calendar:setMoonRemoved', { index: Number(id), removed: false });
    case 'prep':
      return act('prep:setStatus', { id, status });
    case 'prepItem':
      return act('prepItem:setStatus', { id, status });
    case 'noteDoc':
      return act('notedoc:setStatus', { id, status });
    case 'book':
      return act('homebrew:setStatus', { id, status });
    case 'session':
      return act('session:setStatus', { id, status });
  }
}
