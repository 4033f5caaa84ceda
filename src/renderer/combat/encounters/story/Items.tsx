import { Button, ContextMenu, IconButton, type MenuItem, ShortField } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { itemDescendants, itemTree, newRowId, type StoryItem } from '@shared/combat/encounterStory';
import { X } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import type { MakeCard } from './StoryFolds';
import type { StoryEdits } from './useStory';

interface ItemsProps extends StoryEdits {
  onMakeCard: MakeCard;
}

export function Items({ story, add, edit, remove, onMakeCard }: ItemsProps) {
  const [menu, setMenu] = useState<{ x: number; y: number; item: StoryItem } | null>(null);
  const addInside = (parentId: string | null) =>
    add('items', { id: newRowId(), name: '', count: 1, notes: '', parentId, entityId: null });
  const removeAll = ({ id }: StoryItem) => remove('items', itemDescendants(story.items, id));

  const menuOf = (item: StoryItem): MenuItem[] => [
    item.entityId
      ? {
          label: 'Open its card',
          onClick: () => void useWindow.getState().openSheet(item.entityId!),
        }
      : {
          label: 'Put on the board (Item card)',
          disabled: !item.name.trim(),
          onClick: () => void onMakeCard('item', item.id, item.name),
        },
    { label: 'Add something inside', onClick: () => addInside(item.id) },
    { label: 'Remove (with what is inside)', danger: true, onClick: () => removeAll(item) },
  ];
  return (
    <>
      {story.items.length > 0 && (
        <p className="hint">
          Right-click an item: Put on the board makes an Item card; the line stays here.
        </p>
      )}
      <ul className="story-rows">
        {itemTree(story.items).map(({ item, depth }) => {
          const { id, name, count, notes, entityId } = item;
          return (
            <li
              key={id}
              data-story-row={id}
              title="Right-click for more"
              style={{ '--deep': depth } as CSSProperties}
              onContextMenu={(event) => {
                event.preventDefault();
                setMenu({ x: event.clientX, y: event.clientY, item });
              }}
            >
              {depth > 0 && <i aria-hidden="true">↳</i>}
              <ShortField
                label="Item"
                className="input"
                maxLength={200}
                placeholder="Cart, crates of goods, a body…"
                value={name}
                onCommit={(name) => edit('items', id, { name })}
              />
              {entityId && <span title="Has an Item card">▣</span>}
              <ShortField
                label={`How many: ${name}`}
                className="input n"
                inputMode="numeric"
                value={String(count)}
                accept={(text) => String(Math.max(1, Math.round(Number(text)) || 1))}
                onCommit={(text) => edit('items', id, { count: Number(text) })}
              />
              <ShortField
                label="Notes"
                className="input wide"
                maxLength={2000}
                placeholder="Notes"
                value={notes}
                onCommit={(notes) => edit('items', id, { notes })}
              />
              <Button title="Put something inside this" onClick={() => addInside(id)}>
                + inside
              </Button>
              <IconButton
                icon={X}
                label={`Remove ${name.trim() || 'this item'}`}
                onClick={() => removeAll(item)}
              />
            </li>
          );
        })}
      </ul>
      <Button look="link" onClick={() => addInside(null)}>
        + Add an item (“+ inside” puts things in it)
      </Button>
      {menu && (
        <ContextMenu
          x={menu.x}
          y={menu.y}
          items={menuOf(menu.item)}
          onClose={() => setMenu(null)}
        />
      )}
    </>
  );
}
