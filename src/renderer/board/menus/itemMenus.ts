import type { MenuEntry, MenuItem } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { takeAway } from '@renderer/store/takeAway';
import { act, useWindow } from '@renderer/store/useWindow';
import type { ItemView } from '@shared/board/boards';
import { editInPanel } from '../screen/openPanel';

export function noteMenu(itemId: string): MenuItem[] {
  const note = itemOf(itemId);
  return [
    editEntry('Edit text', note, () => void typeIntoNew(async () => `note-${itemId}`, 'behind')),
    {
      label: 'Normal size',
      disabled: !note.w,
      onClick: () => void act('item:resize', { itemId, size: null }),
    },
    'separator',
    hideEntry(note),
    removeEntry('Move to History', note),
  ];
}

const OPACITIES = [
  { label: '25%', opacity: 0.25 },
  { label: '40%', opacity: 0.4 },
  { label: '60%', opacity: 0.6 },
  { label: '80%', opacity: 0.8 },
  { label: 'Solid', opacity: 1 },
];

export function pictureMenu(itemId: string): MenuItem[] {
  const picture = itemOf(itemId);
  if (picture.kind !== 'image') return [];
  const { locked, opacity: now } = picture.content;
  return [
    {
      label: locked ? 'Unlock (move and resize)' : 'Lock in place',
      onClick: () => void act('boardImage:update', { itemId, patch: { locked: !locked } }),
    },
    {
      label: 'See-through',
      items: OPACITIES.map(({ label, opacity }) => ({
        label,
        checked: Math.abs(opacity - now) < 0.01,
        onClick: () => void act('boardImage:update', { itemId, patch: { opacity } }),
      })),
    },
    editEntry('Edit in the panel', picture),
    'separator',
    hideEntry(picture),
    removeEntry('Move to History', picture),
  ];
}

const itemOf = (id: string): ItemView =>
  useWindow.getState().view!.items.find((item) => item.id === id)!;

function editEntry(label: string, { id }: ItemView, then?: () => void): MenuEntry {
  const onClick = () => {
    useWindow.getState().select({ kind: 'note', id });
    editInPanel();
    then?.();
  };
  return { label, onClick };
}

function hideEntry({ id, hidden }: ItemView): MenuEntry {
  return {
    label: hidden ? 'Unhide' : 'Hide',
    onClick: () => void act('board:setHidden', { kind: 'item', id, hidden: !hidden }),
  };
}

function removeEntry(label: string, { id: itemId }: ItemView): MenuEntry {
  const onClick = () => {
    useWindow.getState().select(null);
    void takeAway('note:setStatus', { itemId, status: 'defunct' });
  };
  return { label, danger: true, onClick };
}
