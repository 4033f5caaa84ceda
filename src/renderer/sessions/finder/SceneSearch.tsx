import { Button, Icon, useOnce } from '@renderer/kit';
import { comparable } from '@shared/basics/nameRank';
import type { PrepView, SceneListEntry } from '@shared/sessions/prep';
import { Search } from 'lucide-react';
import { type KeyboardEvent, useState } from 'react';
import { playedLabel, takeScene, useScenes } from './scenes';

const MOST_SHOWN = 20;

/** Finds scenes of other sheets, to move them here or to use them again. */
export function SceneSearch({ prep }: { prep: PrepView }) {
  const [isOpen, setOpen] = useState(false);
  const [query, setQuery] = useState('');
  const close = () => {
    setOpen(false);
    setQuery('');
  };
  /** A press elsewhere leaves the list: what is pressed would move away under the pointer. */
  const closeBehindTab = ({ key, currentTarget }: KeyboardEvent) => {
    if (key !== 'Tab') return;
    setTimeout(() => {
      if (!currentTarget.contains(document.activeElement)) setOpen(false);
    });
  };
  return (
    <search className="scene-search" onKeyDown={closeBehindTab}>
      <div className="search-all">
        <Icon icon={Search} />
        <input
          aria-label="Add scene: search all scenes"
          placeholder="Add scene: search all scenes"
          data-nothing-lost
          value={query}
          onFocus={() => setOpen(true)}
          onClick={() => setOpen(true)}
          onChange={({ target }) => {
            setQuery(target.value);
            setOpen(true);
          }}
          onKeyDown={(event) => {
            if (event.key !== 'Escape' || !isOpen) return;
            event.preventDefault();
            close();
          }}
        />
        {isOpen && (
          <Button look="link" onClick={close}>
            Close
          </Button>
        )}
      </div>
      {isOpen && <Found prep={prep} query={query} />}
    </search>
  );
}

function Found({ prep, query }: { prep: PrepView; query: string }) {
  const scenes = useScenes();
  // What was taken leaves the list, and the next one's button comes under the pointer.
  const [take] = useOnce((scene: SceneListEntry) => takeScene(scene, prep));
  const text = comparable(query.trim());
  if (!scenes) return <p className="hint">Looking…</p>;
  const found = scenes.filter(
    ({ prepId, name, body, locationName, people }) =>
      prepId !== prep.id &&
      comparable(`${name} ${body} ${locationName ?? ''} ${people.join(' ')}`).includes(text),
  );
  const here = new Set(prep.items.map(({ locationId }) => locationId));
  const isHere = ({ locationId }: SceneListEntry) => locationId !== null && here.has(locationId);
  const open = found.filter(({ done }) => !done);
  const groups = [
    ['Unplayed here', open.filter(isHere)],
    ['Other unplayed scenes', open.filter((scene) => !isHere(scene))],
    ['Played before', found.filter(({ done }) => done)],
  ] as const;
  if (found.length === 0) return <p className="hint">No scenes found.</p>;
  return groups.map(
    ([title, of]) =>
      of.length > 0 && (
        <section key={title} aria-label={title}>
          <h3 className="section">{title}</h3>
          <ul>
            {of.slice(0, MOST_SHOWN).map((scene) => (
              <FoundScene key={scene.id} scene={scene} onTake={() => void take(scene)} />
            ))}
          </ul>
        </section>
      ),
  );
}

function FoundScene({ scene, onTake }: { scene: SceneListEntry; onTake: () => void }) {
  const { name, locationName, prepNumber, archived, done } = scene;
  const about = [locationName, `Session Prep ${prepNumber}`, playedLabel(scene)];
  return (
    <li>
      <span>
        <b>{name}</b> {archived && <i className="tag">Archived</i>}
        <small>{about.filter(Boolean).join(' · ')}</small>
      </span>
      <Button
        look="link"
        title={done ? 'Adds a copy to this plan' : 'Moves it to this Session Prep'}
        onClick={onTake}
      >
        {done ? 'Use again' : 'Add'}
      </Button>
    </li>
  );
}
