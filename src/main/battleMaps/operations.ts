import { randomUUID } from 'node:crypto';
import { rm } from 'node:fs/promises';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import { copyPicture } from '@main/pictures/pictureFiles';
import { toMapView } from '@main/places/maps';
import type { ParsedOf } from '@shared/basics/contract';
import type { battleMapsRequests } from '@shared/battleMaps/requests';
import { buildingAttrs, readBuilding } from '@shared/places/building';
import type { MapFor } from '@shared/places/mapFor';
import type { MapInfo } from '@shared/places/maps';
import { ASSETS_DIR } from '@shared/store/assets';

type Kept = ParsedOf<(typeof battleMapsRequests)['battlemap:keep']>;

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const battleMapOperations = {
  /** Makes a map of a copy: the drawn picture waits until whoever asked for it lets it go. */
  async keepBattleMap(
    this: Campaign,
    { pendingId, name, cols, prompt, source, gridShown, whom }: Kept,
  ): Promise<MapInfo> {
    const file = this.pendingFile(pendingId);
    const { image, size } = await copyPicture(this.folder, file, 'maps', 'Maps');
    const id = randomUUID();
    try {
      this.log.run(`Kept battle map ${name}`, (write) => {
        write.insert('map', {
          id,
          name,
          source,
          prompt,
          ...size,
          image_path: image,
          kind: 'battle',
          grid_cols: cols,
          grid_shown: gridShown,
        });
        if (whom) this.giveBattleMap(whom, id);
      });
    } catch (failure) {
      await rm(path.join(this.folder, ASSETS_DIR, image), { force: true });
      throw failure;
    }
    return toMapView(this.mapRow(id));
  },

  /** The encounter or the floor has this map from now on; the table shows it. */
  giveBattleMap(this: Campaign, whom: MapFor, mapId: string): void {
    if (whom.kind === 'encounter') this.updateEncounter(whom.id, { battleMapId: mapId });
    else if (whom.kind === 'table') {
      this.setSetting('active_map_id', mapId, 'Changed the desk map');
    } else {
      const building = readBuilding(this.entityRow(whom.id).attributes);
      const floors = building.floors.map((floor) =>
        floor.id === whom.floorId ? { ...floor, mapId } : floor,
      );
      this.updateEntity(whom.id, { attributes: buildingAttrs({ floors }) });
    }
  },
};
