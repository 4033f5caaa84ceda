import { act } from '@renderer/store/useWindow';

/** Lays a map on the desk: the Map screen shows it, too. */
export const showOnDesk = (mapId: string): void => void act('map:setActive', { mapId });
