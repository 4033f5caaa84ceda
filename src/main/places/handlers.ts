import { saveCopy } from '@main/basics/saveFile';
import { choosePicture } from '@main/pictures/choosePicture';
import type { HandlersFor } from '@main/shell/handlers';
import { counted } from '@shared/basics/counted';
import type { placesRequests } from '@shared/places/requests';
import { placesAiHandlers } from './ai/handlers';
import { travelHandlers } from './travel/handlers';

export const placesHandlers: HandlersFor<typeof placesRequests> = {
  ...placesAiHandlers,
  'map:importDialog': async (_, { campaign, platform }) => {
    const file = await choosePicture(platform, 'Import a map image', 'Import map');
    return file ? campaign.importMap(file, null, null, { activate: false }) : null;
  },
  'battlemap:importDialog': async ({ cols, gridShown, whom }, { campaign, platform }) => {
    const file = await choosePicture(platform, 'Import a battle map', 'Import battle map');
    return file ? campaign.importMap(file, null, { gridCols: cols, gridShown, whom }) : null;
  },
  'map:reimport': async ({ mapId }, { campaign, platform }) => {
    const file = await choosePicture(platform, 'A new picture for this map', 'Use this picture');
    return file ? campaign.replaceMapImage(mapId, file) : null;
  },
  'map:saveImage': ({ mapId }, { campaign, platform }) => {
    const map = campaign.mapRow(mapId);
    const file = campaign.assetFile(map.image_path);
    if (!file) throw new Error('The map image is missing from the campaign folder');
    return saveCopy(platform, file, map.name, 'Save the map image');
  },
  'map:rename': ({ mapId, name }, { campaign }) => campaign.renameMap(mapId, name),
  'map:setStatus': ({ mapId, status }, { campaign }) => campaign.setMapStatus(mapId, status),
  'map:setScale': ({ mapId, widthKm, travelKmh, bar, grid }, { campaign }) =>
    campaign.setMapScale(mapId, widthKm, travelKmh, bar, grid),
  'map:setScaleKey': ({ mapId, ...patch }, { campaign }) => campaign.setMapScaleKey(mapId, patch),
  'map:setGridShown': ({ mapId, shown }, { campaign }) => campaign.setMapGridShown(mapId, shown),
  'map:setActive': ({ mapId }, { campaign }) =>
    campaign.setSetting('active_map_id', mapId, 'Changed the desk map'),
  'mapscreen:view': ({ mapId }, { campaign }) => campaign.mapScreen(mapId),

  'region:create': (region, { campaign }) => campaign.createRegion(region),
  'region:update': ({ id, patch }, { campaign }) => campaign.updateRegion(id, patch),
  'region:detail': ({ regionId }, { campaign }) => campaign.regionDetail(regionId),
  'region:setStatus': ({ id, status }, { campaign }) => campaign.setRegionStatus(id, status),
  'world:addRegions': ({ mapId, regions, source }, { campaign }) => {
    const places = regions.map((region) => ({ ...region, source }));
    const label = `Added ${counted(regions.length, 'region')} found by AI`;
    return campaign.addFoundRegions(mapId, places, label);
  },
  'tables:places': (_, { campaign }) => campaign.tablePlaces(),
  'tables:linkRegions': ({ tableId, locationIds, tableName }, { campaign }) =>
    campaign.linkRegionTables(tableId, locationIds, tableName),

  'building:patronCard': ({ buildingId, patronId, type }, { campaign }) =>
    campaign.buildingPatronCard(buildingId, patronId, type),
  'building:secretPool': ({ buildingId }, { campaign }) => campaign.secretPool(buildingId),
  'building:moveSecret': ({ secretId, from, to }, { campaign }) =>
    campaign.moveSecret(secretId, from, to),
  'building:removeCampaignSecret': ({ secretId, removed }, { campaign }) =>
    campaign.removeCampaignSecret(secretId, removed),

  ...travelHandlers,
};
