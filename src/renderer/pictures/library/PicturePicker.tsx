import { Dialog, openDialog } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say } from '@renderer/store/useWindow';
import type { EntityView } from '@shared/cards/cards';
import { folderOfCardType, type LibraryPicture } from '@shared/pictures/library';
import { useMemo, useState } from 'react';
import { PictureFolders } from './PictureFolders';
import { PictureWall } from './PictureWall';

interface PicturePickerProps {
  title: string;
  /** Where it begins. */
  folder: string;
  onPick: (picture: LibraryPicture) => void;
  onClose: () => void;
}

/** Chooses one of the campaign's pictures. */
export function PicturePicker({ title, folder: first, onPick, onClose }: PicturePickerProps) {
  const library = useAnswer('pictures:view');
  const [folder, setFolder] = useState<string | null>(first);
  const shown = useMemo(
    () =>
      library?.pictures.filter(
        (picture) => picture.ratio !== null && (folder === null || picture.folder === folder),
      ) ?? [],
    [library, folder],
  );
  return (
    <Dialog open wide title={title} kind="pick-picture" onClose={onClose}>
      {library ? (
        <>
          <PictureFolders
            isPicker
            folders={library.folders}
            pictures={library.pictures}
            folder={folder}
            onChoose={setFolder}
          />
          <div key={folder} className="pictures-shown">
            {shown.length === 0 && <p className="hint">Nothing in {folder} yet.</p>}
            <PictureWall pictures={shown} onPick={onPick} />
          </div>
        </>
      ) : (
        <p>Loading…</p>
      )}
    </Dialog>
  );
}

/** Gives a card one of the campaign's pictures. */
export function choosePicture({ id, name, type }: EntityView): void {
  openDialog((onClose) => (
    <PicturePicker
      title={`Choose a picture for ${name}`}
      folder={folderOfCardType(type)}
      onClose={onClose}
      onPick={async (picture) => {
        onClose();
        const used = await act('entity:usePicture', { entityId: id, path: picture.path });
        if (used !== undefined) say(`${picture.name} is now the picture of ${name}.`);
      }}
    />
  ));
}
