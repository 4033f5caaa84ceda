import { Button, Fold, Segments, useOnce } from '@renderer/kit';
import { apiRequest } from '@renderer/store/site';
import { say, useWindow } from '@renderer/store/useWindow';
import { useEffect, useState } from 'react';

interface FreePicture {
  id: string;
  kind: 'map' | 'battle' | 'picture';
  title: string;
  file: string;
  tags?: string;
  credit?: string;
}

const FREE_PICTURE_KINDS = { map: 'Maps', battle: 'Battle maps', picture: 'Pictures' };
type Shown = FreePicture['kind'] | 'all';

/** On a web site: pictures that anyone may use. */
export function FreePicturesPanel() {
  const [pictures, setPictures] = useState<FreePicture[]>([]);
  const [kind, setKind] = useState<Shown>('all');
  const [adding, setAdding] = useState<string | null>(null);
  // Without an answer there is nothing to offer, and nothing to say.
  useEffect(() => void apiRequest<FreePicture[]>('/api/library').then(setPictures, () => {}), []);
  const [add] = useOnce(async (picture: FreePicture) => {
    setAdding(picture.id);
    await addFreePicture(picture);
    setAdding(null);
  });
  if (pictures.length === 0) return null;
  const ofKind = (kind: Shown) => pictures.filter((one) => kind === 'all' || one.kind === kind);
  const choices = Object.entries({ all: 'All', ...FREE_PICTURE_KINDS }).map(([value, label]) => ({
    value: value as Shown,
    label: `${label} ${ofKind(value as Shown).length}`,
  }));
  return (
    <div className="free-pictures">
      <Fold label="Free pictures from Corvane" sign="before">
        <p className="muted">
          ({pictures.length}: maps, battle maps and art anyone may use, instead of drawing with AI)
        </p>
        <Segments label="Kind of picture" value={kind} choices={choices} onChange={setKind} />
        <ul>
          {ofKind(kind).map((picture) => (
            <li key={picture.id}>
              <a
                href={`/api/library/file/${picture.file}`}
                target="_blank"
                title="Open full size"
                rel="noopener"
              >
                <img src={`/api/library/file/thumbs/${picture.id}.jpg`} alt="" loading="lazy" />
              </a>
              <b>{picture.title}</b>
              <small>
                {FREE_PICTURE_KINDS[picture.kind]}
                {picture.tags && ` · ${picture.tags}`}
              </small>
              {picture.credit && <small>{picture.credit}</small>}
              <Button disabled={adding !== null} onClick={() => void add(picture)}>
                {adding === picture.id ? 'Adding…' : 'Add to this campaign'}
              </Button>
            </li>
          ))}
        </ul>
      </Fold>
    </div>
  );
}

async function addFreePicture({ id, kind, title }: FreePicture): Promise<void> {
  const { refresh } = useWindow.getState();
  const folder = kind === 'picture' ? 'Art' : 'Maps';
  try {
    const file = await apiRequest<string>('/api/library/take', { id });
    const answer = await window.corvane.invoke('pictures:upload', { folder }, [file]);
    if (!answer.ok) throw new Error(answer.error);
    await refresh();
    say(
      `Added ${title} to this campaign’s pictures (${folder}). Use it for a card, the map or a battle map like any picture.`,
    );
  } catch (failure) {
    say((failure as Error).message, true);
  }
}
