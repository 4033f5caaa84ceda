import { type MenuItem, openDialog, pictureOf } from '@renderer/kit';
import { webLabel } from '@renderer/store/site';
import { act, query } from '@renderer/store/useWindow';
import type { EntityView } from '@shared/cards/cards';
import { folderOfCardType } from '@shared/pictures/library';
import { openAddToPicture, openDrawPicture } from './drawing/openDrawing';
import { FramePictureDialog } from './FramePictureDialog';
import { choosePicture } from './library/PicturePicker';

/** What can be done with a card's picture. */
export function pictureEntries(card: EntityView): MenuItem[] {
  const hidden = pictureOf(card) === null;
  return [
    {
      label: 'Create…',
      hint: 'Draw a picture with AI',
      onClick: () => openDrawPicture(card.id),
    },
    {
      label: 'Frame picture…',
      hint: 'Move and zoom it where it is cropped',
      hidden,
      onClick: () => openDialog((onClose) => <FramePictureDialog card={card} onClose={onClose} />),
    },
    {
      label: 'Add to it…',
      hint: 'Add details with AI; the rest stays the same',
      hidden,
      onClick: () => openAddToPicture(card.id),
    },
    {
      label: 'Library…',
      hint: 'Choose from Library',
      onClick: () => choosePicture(card),
    },
    {
      label: 'Upload…',
      hint: `Saved in Library › Pictures › ${folderOfCardType(card.type)}`,
      onClick: () => void act('entity:pictureDialog', { entityId: card.id }),
    },
    {
      label: webLabel('Open folder'),
      onClick: () => void query('campaign:openFolder', { sub: 'pictures' }),
    },
    'separator',
    {
      label: 'Remove',
      hint: 'Removes the picture from this card',
      danger: true,
      hidden,
      onClick: () => void act('entity:removePicture', { entityId: card.id }),
    },
  ];
}
