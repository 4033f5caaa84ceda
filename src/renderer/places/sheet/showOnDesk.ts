import { useBoard } from '@renderer/store/useBoard';

/** Lays a map on the desk: the Map screen shows it, too. */
export const showOnDesk = (mapId: string): void =>
  void useBoard.getState().act('map:setActive', { mapId });
