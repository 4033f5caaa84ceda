import { Button } from '@renderer/kit';
import { servedUrl } from '@renderer/store/assetUrl';
import { webLabel } from '@renderer/store/site';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, query, say, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { EncounterPicturesView } from '@shared/pictures/requests';
import { useEffect } from 'react';

/** The files of an encounter: maps, handouts, PDFs. */
export function EncounterPictures({ encounterId: id }: { encounterId: string }) {
  const view = useAnswer('encounter:pictures', { id });
  const { refresh } = useWindow.getState();
  useEffect(() => {
    // Files may have been put there with the file manager.
    const lookAgain = () => void refresh();
    addEventListener('focus', lookAgain);
    return () => removeEventListener('focus', lookAgain);
  }, [refresh]);
  if (!view) return null;
  const { files, removed } = view;

  const add = async () => {
    const added = await act('encounter:addPictures', { id });
    if (added) say(`Added ${counted(added, 'file')} to the folder.`);
  };
  const copy = async () => {
    const copied = await act('encounter:chooseFolder', { id });
    if (typeof copied === 'number') {
      say(`Copied ${counted(copied, 'file')} into the campaign folder.`);
    }
  };
  return (
    <section className="enc-pictures" aria-label="Pictures and maps">
      <header>
        <h3 className="section">Pictures and maps{files.length > 0 && ` (${files.length})`}</h3>
        <Button onClick={() => void act('encounter:openFolder', { id })}>
          {webLabel('Open folder')}
        </Button>
        <Button onClick={() => void add()}>Add pictures…</Button>
        <Button
          title="Copies a folder’s pictures, maps and PDFs into this encounter’s folder in the campaign"
          onClick={() => void copy()}
        >
          Copy from a folder…
        </Button>
      </header>
      <p className="hint folder-path" title={view.folder}>
        {folderText(view)}
      </p>
      {files.length === 0 && <p>No pictures yet.</p>}
      <ul className="picture-tiles">
        {files.map(({ name, url, picture }) => (
          <li key={name}>
            <button
              type="button"
              className="picture-tile"
              title={webLabel(`Open ${name}`)}
              onClick={() => void query('encounter:openFolder', { id, file: name })}
            >
              {picture ? <img src={servedUrl(url, 400)} alt="" loading="lazy" /> : <b>PDF</b>}
              <span>{name}</span>
            </button>
            <div className="btn-row">
              <Button
                look="link"
                aria-label={`Replace ${name}`}
                title="Re-import: replaces it with a new file (the old one moves to Removed)"
                onClick={() => void act('encounter:replacePicture', { id, name })}
              >
                Replace
              </Button>
              <Button
                look="link"
                aria-label={`Remove ${name}`}
                title="It moves into the Removed folder"
                onClick={() => void act('encounter:removePicture', { id, name })}
              >
                Remove
              </Button>
            </div>
          </li>
        ))}
      </ul>
      {removed > 0 && (
        <p className="hint">
          {counted(removed, 'removed file')} {removed === 1 ? 'is' : 'are'} in the Removed folder
          inside it; move one back to bring it back.
        </p>
      )}
    </section>
  );
}

function folderText({ folder, own }: EncounterPicturesView): string {
  if (own) {
    return `This encounter’s files lie outside the campaign, in ${folder}, and are left alone there. To see them here, copy from that folder.`;
  }
  const inside = folder.replace(/^.*?[/\\]assets[/\\]/, 'assets/');
  return `In the campaign folder: ${inside}. Files you put there show up here.`;
}
