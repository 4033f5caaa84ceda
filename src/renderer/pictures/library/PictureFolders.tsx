import { askName, Icon } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { LibraryPicture } from '@shared/pictures/library';
import { Folder, Images, Plus } from 'lucide-react';
import { useState } from 'react';

interface PictureFoldersProps {
  folders: readonly string[];
  pictures: readonly LibraryPicture[];
  /** Null for all. */
  folder: string | null;
  onChoose: (folder: string | null) => void;
  /** The picture that is being dragged: a folder takes it in. */
  dragged?: LibraryPicture | null;
  /** Leaves out what only the Library needs. */
  isPicker?: boolean;
}

export function PictureFolders({
  folders,
  pictures,
  folder,
  onChoose,
  dragged,
  isPicker = false,
}: PictureFoldersProps) {
  const [over, setOver] = useState<string | null>(null);
  const countOf = (name: string) =>
    pictures.reduce((count, picture) => count + Number(picture.folder === name), 0);
  const drop = (name: string) => {
    setOver(null);
    if (!dragged || dragged.folder === name) return;
    void act('pictures:update', { key: dragged.key, patch: { folder: name } });
  };
  return (
    <nav className="picture-folders" aria-label="Picture folders">
      <button
        type="button"
        aria-pressed={folder === null}
        title="All pictures"
        onClick={() => onChoose(null)}
      >
        <Icon icon={Images} />
        <b>All pictures</b>
        <i>{pictures.length}</i>
      </button>
      {folders.map((name) => (
        <button
          key={name}
          type="button"
          className={dragged && over === name ? 'is-over' : undefined}
          aria-pressed={folder === name}
          title={name}
          onClick={() => onChoose(name)}
          onDragOver={(event) => {
            if (!dragged) return;
            event.preventDefault();
            setOver(name);
          }}
          onDragLeave={() => setOver((now) => (now === name ? null : now))}
          onDrop={() => drop(name)}
        >
          <Icon icon={Folder} />
          <b>{name}</b>
          <i>{countOf(name) || ''}</i>
        </button>
      ))}
      {!isPicker && (
        <>
          <button type="button" title="New folder" onClick={() => askNewFolder(onChoose)}>
            <Icon icon={Plus} />
            <b>New folder</b>
          </button>
          <p className="hint">Drag a picture onto a folder to move it.</p>
        </>
      )}
    </nav>
  );
}

function askNewFolder(onMade: (name: string) => void): void {
  askName({
    title: 'New folder',
    label: 'Folder name',
    value: '',
    ok: 'Add',
    onDone: async (name) => {
      const made = await act('pictures:addFolder', { name });
      if (made !== undefined) onMade(name);
      return made;
    },
  });
}
