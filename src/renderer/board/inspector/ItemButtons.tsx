import { Button } from '@renderer/kit';
import { takeAway } from '@renderer/store/takeAway';
import { useWindow } from '@renderer/store/useWindow';
import type { ItemView } from '@shared/board/boards';
import { HideButton } from './HideButton';

/** Hides a note or a picture, or takes it off its board. */
export function ItemButtons({ item, removeLabel }: { item: ItemView; removeLabel: string }) {
  const { id, hidden } = item;
  const remove = () => {
    useWindow.getState().select(null);
    void takeAway('note:setStatus', { itemId: id, status: 'defunct' });
  };
  return (
    <div className="btn-row">
      <HideButton kind="item" id={id} hidden={hidden} />
      <Button look="danger" onClick={remove}>
        {removeLabel}
      </Button>
    </div>
  );
}
