import {
  Button,
  FolderNameAsk,
  IconButton,
  type MenuItem,
  openDialog,
  useMenu,
} from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { useBoard } from '@renderer/store/useBoard';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { Ellipsis } from 'lucide-react';
import { useSheet } from './useSheet';

/** What can be done with the whole card. */
export function MoreButton({ embedded = false }: { embedded?: boolean }) {
  const entries = useActions(embedded);
  const { button, menu } = useMenu('Card actions', entries);
  return (
    <>
      {embedded ? (
        <Button title="Rename, picture, show on board, duplicate, move to History" {...button}>
          More options
        </Button>
      ) : (
        <IconButton
          icon={Ellipsis}
          look="bar"
          label="More"
          title="Show on board, duplicate, move to History"
          {...button}
        />
      )}
      {menu}
    </>
  );
}

function useActions(embedded: boolean): () => MenuItem[] {
  const { card, act, update } = useSheet();
  const { id, type, status } = card;
  const { openSheet, showOnBoard, goTo } = useBoard.getState();

  const rename = () => {
    const ask = {
      title: 'Rename',
      label: `${TYPE_LABELS[type]} name`,
      value: card.name,
      ok: 'Rename',
      maxLength: 200,
      onDone: (name: string) => update({ name }),
    };
    openDialog((onClose) => <FolderNameAsk ask={ask} onClose={onClose} />);
  };
  const showOnMap = () => {
    useBoard.setState({ mapFocusId: id });
    void goTo('map');
  };
  const duplicate = async () => {
    const copy = await act('entity:duplicate', { id });
    if (copy) await openSheet(copy.id);
  };

  return () => [
    { label: 'Rename…', hidden: !embedded, onClick: rename },
    { label: 'Open full sheet', hidden: !embedded, onClick: () => void openSheet(id) },
    'separator',
    { label: 'Show on board', onClick: () => void showOnBoard(id) },
    {
      label: 'Show on map',
      hidden: !['LOCATION', 'BUILDING'].includes(type) || !isBuilt('map'),
      onClick: showOnMap,
    },
    'separator',
    { label: 'Duplicate', onClick: () => void duplicate() },
    status === 'defunct'
      ? { label: 'Revive', onClick: () => void act('entity:setStatus', { id, status: 'active' }) }
      : {
          label: 'Move to History',
          danger: true,
          onClick: () => void act('entity:setStatus', { id, status: 'defunct' }),
        },
  ];
}
