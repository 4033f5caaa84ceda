import { Button, Empty, OpenFolderButton, useOnce } from '@renderer/kit';
import { libraryPlace } from '@renderer/store/libraryPlace';
import { IS_WEB } from '@renderer/store/site';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { FIRST_FOLDER, type LibraryPicture } from '@shared/pictures/library';
import { useMemo, useState } from 'react';
import { AboutPicture } from './AboutPicture';
import { FreePicturesPanel } from './FreePicturesPanel';
import { PictureFolders } from './PictureFolders';
import { PictureWall } from './PictureWall';

/** Every picture of the campaign, by folder; the picked one tells about itself. */
export function PicturesTab() {
  const library = useAnswer('pictures:view');
  const folder = libraryPlace.use((place) => place.folder);
  const picked = libraryPlace.use((place) => place.picture);
  const [dragged, setDragged] = useState<LibraryPicture | null>(null);
  const [upload, isUploading] = useOnce(() => uploadInto(folder ?? FIRST_FOLDER));
  const shown = useMemo(
    () => library?.pictures.filter((picture) => folder === null || picture.folder === folder) ?? [],
    [library, folder],
  );
  if (!library) return <main className="workspace pictures-tab" aria-busy="true" />;

  const { pictures, folders } = library;
  const about = pictures.find(({ path }) => path === picked);
  const title = folder ?? 'All pictures';
  const uploadButton = (
    <Button
      title={`Into the folder ${folder ?? FIRST_FOLDER}`}
      disabled={isUploading}
      onClick={() => void upload()}
    >
      Upload pictures…
    </Button>
  );
  return (
    <main className="workspace pictures-tab" aria-label="Pictures">
      <PictureFolders
        folders={folders}
        pictures={pictures}
        folder={folder}
        onChoose={(folder) => libraryPlace.set({ folder })}
        dragged={dragged}
      />
      <section key={title} className="pictures-shown" aria-label={title}>
        <header className="library-top">
          <h2 className="section">{title}</h2>
          <span className="hint style-hint">
            <i>✦</i> sets the style of AI drawings
          </span>
          <span className="grow" />
          <OpenFolderButton look="bar" sub="assets" />
          {uploadButton}
        </header>
        {shown.length === 0 ? (
          <Empty emblem="emblem-handout" title={`No pictures in ${title} yet`}>
            Maps, card pictures and pictures on boards show up here by themselves.
          </Empty>
        ) : (
          <PictureWall
            pictures={shown}
            picked={picked}
            onPick={({ path }) => libraryPlace.set({ picture: path === picked ? null : path })}
            onDrag={setDragged}
          />
        )}
        {IS_WEB && <FreePicturesPanel />}
      </section>
      {about && <AboutPicture key={about.path} picture={about} folders={folders} />}
    </main>
  );
}

async function uploadInto(folder: string): Promise<void> {
  const done = await act('pictures:upload', { folder });
  if (!done) return;
  const { added, refused } = done;
  const told = added.length > 0 ? [`Added ${counted(added.length, 'picture')} to ${folder}.`] : [];
  if (added.length > 0) {
    told.push(
      'New art is a style example for every kind of AI drawing; untick what you don’t want.',
    );
  }
  const [first, ...others] = refused;
  if (first) told.push(`${first}.`);
  if (others.length > 0) told.push(`${counted(others.length, 'other file')} could not be added.`);
  if (told.length > 0) say(told.join(' '), refused.length > 0);
}
