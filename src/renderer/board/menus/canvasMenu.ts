import type { MenuItem } from '@renderer/kit';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { isBuilt } from '@renderer/store/screens';
import { webLabel } from '@renderer/store/site';
import { query, useWindow } from '@renderer/store/useWindow';
import type { Position } from '@shared/basics/schemas';
import { newNote, newPicture } from '../adding/adding';
import { newCardEntries } from '../adding/newCardEntries';
import { quickCreateMenu } from '../adding/quickCreate';
import { worldMapToOffer } from '../canvas/content/mapPictures';
import type { CanvasStore } from '../canvas/useCanvas';
import { displayMenu, toggle } from '../preferences/displayMenu';

/** The menu of the empty table: what it adds goes where it was opened. */
export function canvasMenu(canvas: CanvasStore, point: Position): MenuItem[] {
  const spot = { x: Math.round(point.x), y: Math.round(point.y) };
  const { layer, set } = useBoardPrefs.getState();
  const isBackground = layer === 'background';
  const worldMap = worldMapToOffer(useWindow.getState().view!, canvas.getState().maps);
  return [
    { label: 'New card', items: newCardEntries(canvas, spot) },
    quickCreateMenu(spot),
    { label: 'New note', onClick: () => void newNote(canvas, spot) },
    {
      label: 'Add world map',
      hint: 'Behind the cards, with its regions',
      hidden: !worldMap,
      onClick: () => void newPicture(canvas, { mapId: worldMap!.id }, spot),
    },
    { label: 'Background', items: backgroundMenu(canvas, spot) },
    {
      label: 'Edit the background layer',
      hint: 'Cards stay put',
      checked: isBackground,
      onClick: () => set({ layer: isBackground ? 'cards' : 'background' }),
    },
    'separator',
    ...displayMenu(),
  ];
}

/** What lies under the cards. Without a place, new pictures go to the middle of what is seen. */
export function backgroundMenu(canvas: CanvasStore, spot?: Position): MenuItem[] {
  const maps = canvas.getState().maps.map(({ id, name, kind }) => ({
    label: kind === 'battle' ? `${name} (battle map)` : name,
    onClick: () => void newPicture(canvas, { mapId: id }, spot),
  }));
  const where = isBuilt('map') ? 'the Map screen' : 'the desk';
  const noMaps = { label: `No maps yet: import one on ${where}`, disabled: true };
  return [
    {
      label: 'Use a map',
      hint: 'With its regions: drop a card on a region to set its location',
      items: maps.length > 0 ? maps : [noMaps],
    },
    { label: 'Add a picture…', onClick: () => void newPicture(canvas, {}, spot) },
    'separator',
    toggle('regionLines', 'Region boundaries', 'Names always show'),
    toggle('pictures', 'Show background pictures'),
    {
      label: webLabel('Open background pictures folder'),
      onClick: () => void query('campaign:openFolder', { sub: 'board' }),
    },
  ];
}
