import { newCardOnSheet } from '@renderer/cards/newCard';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { watchBlankCard, watchBlankNote } from '@renderer/store/blankWatch';
import { fieldId } from '@renderer/store/editCard';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { act, say, useWindow } from '@renderer/store/useWindow';
import type { Position } from '@shared/basics/schemas';
import type { PlaceMode } from '@shared/board/boardItemRequests';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { EntityType } from '@shared/store/cardTypes';
import type { CanvasStore } from '../canvas/useCanvas';
import { showType } from '../preferences/displayMenu';
import { editInPanel, openPanel } from '../screen/openPanel';
import { bringIntoView, centreSpot, pictureSpot } from './spots';

/*
 * What puts new things on a board. Each takes the place that was pointed at; without one the thing
 * goes to the middle of what is seen.
 */

/** A new card of that type, with its name ready to be typed over. */
export function newCard(
  canvas: CanvasStore,
  type: EntityType,
  position: Position = centreSpot(canvas),
): Promise<void> {
  const { view, select } = useWindow.getState();
  const boardId = view!.board.id;
  showType(type);
  if (canvas.getState().standsAlone) return newCardOnSheet(type, undefined, { boardId, position });
  return typeIntoNew(async () => {
    const name = `New ${TYPE_LABELS[type]}`;
    const card = await act('entity:create', { boardId, type, name, position });
    if (!card) return;
    openPanel('inspector');
    bringIntoView(canvas, position);
    select({ kind: 'entity', id: card.id });
    watchBlankCard(card.id);
    return fieldId(card.id, 'name');
  });
}

export function newNote(
  canvas: CanvasStore,
  position: Position = centreSpot(canvas),
): Promise<void> {
  const { view, select } = useWindow.getState();
  return typeIntoNew(async () => {
    const note = await act('note:create', { boardId: view!.board.id, position, text: '' });
    if (!note) return;
    select({ kind: 'note', id: note.id });
    editInPanel();
    bringIntoView(canvas, position);
    watchBlankNote(note.id);
    return `note-${note.id}`;
  });
}

/**
 * A card that the campaign has already. Nothing watches it as blank: nobody has touched a copy yet,
 * and still it is what the game master wants.
 */
export async function placeCard(
  canvas: CanvasStore,
  entityId: string,
  mode: PlaceMode,
  position: Position = centreSpot(canvas),
): Promise<void> {
  const { view, select, setPanel } = useWindow.getState();
  const boardId = view!.board.id;
  const card = await act('board:placeCard', { boardId, entityId, position, mode });
  if (!card) return;
  showType(card.type);
  // Where boards share the places of their cards, it has one already.
  const item = useWindow.getState().view!.items.findLast(({ entityId }) => entityId === card.id);
  bringIntoView(canvas, item ?? position);
  select({ kind: 'entity', id: card.id });
  setPanel('inspector');
}

/** A map, or a picture file; without either the game master is asked for a file. */
export async function newPicture(
  canvas: CanvasStore,
  from: { mapId?: string; file?: string } = {},
  position: Position = pictureSpot(canvas),
): Promise<void> {
  const { view, select } = useWindow.getState();
  const { mapId = null, file } = from;
  const picture = await act('boardImage:add', { boardId: view!.board.id, mapId, position, file });
  if (picture?.kind !== 'image') return;
  useBoardPrefs.getState().set({ pictures: true, layer: 'background' });
  select({ kind: 'note', id: picture.id });
  const { name } = picture.content;
  say(
    mapId
      ? `Put ${name || 'the map'} behind the cards: drag it and drag a corner to size it. Then Drag moves › Cards, and drop cards on its places.`
      : `Added ${name || 'the picture'} as a background picture. Now moving the background: drag it, drag a corner to resize, right-click to lock it. Switch back with Drag moves › Cards.`,
  );
}
