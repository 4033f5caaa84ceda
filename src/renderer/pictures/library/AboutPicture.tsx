import {
  Badge,
  Button,
  Dialog,
  IconButton,
  openDialog,
  Select,
  TitleField,
  useTypeColour,
} from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { libraryPlace } from '@renderer/store/libraryPlace';
import { takeAway } from '@renderer/store/takeAway';
import { act, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { LibraryPicture, PictureOrigin } from '@shared/pictures/library';
import type { PicturePatch } from '@shared/pictures/requests';
import { LARGEST_SHOWN_PX } from '@shared/store/assets';
import { Maximize2, X } from 'lucide-react';
import { PictureStyle } from './PictureStyle';

interface AboutPictureProps {
  picture: LibraryPicture;
  folders: readonly string[];
}

/** The picked picture, large, with what can be changed about it. */
export function AboutPicture({ picture, folders }: AboutPictureProps) {
  const { key, name, folder, path, ratio, own, usedBy } = picture;
  const change = (patch: PicturePatch) => act('pictures:update', { key, patch });
  return (
    <aside className="library-about about-picture on-paper" aria-label={name}>
      <figure>
        {ratio === null ? (
          <p className="hint">The file of this picture is gone or damaged.</p>
        ) : (
          <img src={assetUrl(path, 1024)} alt={name} />
        )}
        <div className="on-figure">
          {ratio !== null && (
            <IconButton
              icon={Maximize2}
              label="Full size"
              onClick={() => showFullSize(path, name)}
            />
          )}
          <IconButton icon={X} label="Close" onClick={() => libraryPlace.set({ picture: null })} />
        </div>
      </figure>
      <div>
        <TitleField value={name} label="Name" onCommit={(name) => change({ name })} />
        {usedBy && <UsedBy {...usedBy} pictureName={name} />}
      </div>
      <PictureStyle picture={picture} />
      <footer>
        <Select
          id="picture-folder"
          label="In the folder"
          value={folder}
          options={folders.map((value) => ({ value, label: value }))}
          onChange={(folder) => void change({ folder })}
        />
        {own && (
          <Button
            look="danger"
            title="Restore it from History"
            onClick={() =>
              void takeAway('style:setStatus', { id: key.slice('lib:'.length), status: 'defunct' })
            }
          >
            Remove
          </Button>
        )}
      </footer>
    </aside>
  );
}

/** What shows the picture, and the way there. */
function UsedBy({ kind, id, name, type, pictureName }: PictureOrigin & { pictureName: string }) {
  const colourOf = useTypeColour();
  const { openSheet, goTo } = useWindow.getState();
  const openMap = async () => {
    if ((await act('map:setActive', { mapId: id })) !== undefined) await goTo('map');
  };
  if (kind === 'board') return <p className="hint">On the board: {name}</p>;
  return (
    <p className="used-by">
      {type && <Badge colour={colourOf(type)}>{TYPE_LABELS[type]}</Badge>}
      {name !== pictureName && <span className="muted">{name}</span>}
      <Button look="link" onClick={() => void (kind === 'card' ? openSheet(id) : openMap())}>
        {kind === 'card' ? 'Open card' : 'Open map'}
      </Button>
    </p>
  );
}

function showFullSize(path: string, name: string): void {
  openDialog((onClose) => (
    <Dialog open wide kind="whole-picture" title={name} onClose={onClose}>
      <img src={assetUrl(path, LARGEST_SHOWN_PX)} alt={name} />
    </Dialog>
  ));
}
