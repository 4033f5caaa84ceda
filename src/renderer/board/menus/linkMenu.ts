import type { MenuItem } from '@renderer/kit';
import { takeAway } from '@renderer/store/takeAway';
import { act, useWindow } from '@renderer/store/useWindow';
import { linkKinds, linkWords } from '@shared/board/links';
import { editLink } from '../links/editLink';

export function linkMenu(id: string): MenuItem[] {
  const { view, info, select } = useWindow.getState();
  const { type, isSecret, hidden } = view!.relationships.find((link) => link.id === id)!;
  return [
    { label: 'Edit…', onClick: () => editLink(id) },
    {
      label: 'Kind',
      items: linkKinds(info!.boards.stringTypes).map((kind) => ({
        label: linkWords(kind),
        checked: kind === type,
        onClick: () => void act('relationship:update', { id, patch: { type: kind } }),
      })),
    },
    {
      label: isSecret ? 'Make a plain link (solid)' : 'Make secret (dashed)',
      onClick: () => void act('relationship:update', { id, patch: { isSecret: !isSecret } }),
    },
    'separator',
    {
      label: hidden ? 'Unhide' : 'Hide',
      onClick: () => void act('board:setHidden', { kind: 'string', id, hidden: !hidden }),
    },
    {
      label: 'Move to History',
      danger: true,
      onClick: () => {
        select(null);
        void takeAway('relationship:setStatus', { id, status: 'defunct' });
      },
    },
  ];
}
