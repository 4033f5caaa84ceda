import { Button, useOnce } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { act, say } from '@renderer/store/useWindow';
import { FIRST_FOLDER } from '@shared/pictures/library';
import { HOUSE_STYLES } from '@shared/pictures/styles';
import { useState } from 'react';
import { AddedPictures } from './AddedPictures';
import { housePicture } from './housePictures';
import { readRecentStyles, rememberStyles } from './recentStyles';
import type { Look } from './useLook';

/** Beside the house style and the way to add one. */
const SHOWN = 3;

/** The pictures in whose style one can draw: those that were used last, then all. */
export function StyleExamples({ look }: { look: Pick<Look, 'examples' | 'ticked' | 'set'> }) {
  const { examples = [], ticked, set } = look;
  const [showsAll, setShowsAll] = useState(false);
  const [recent] = useState(readRecentStyles);
  const [added, setAdded] = useState<readonly string[]>([]);
  const rank = (id: string) => (recent.includes(id) ? recent.indexOf(id) : recent.length);
  const sorted = examples.toSorted((a, b) => rank(a.id) - rank(b.id));
  const shown = sorted.filter(({ id }, at) => showsAll || at < SHOWN || ticked.includes(id));

  const tick = (id: string) => {
    if (ticked.includes(id)) return set({ ticked: ticked.filter((one) => one !== id) });
    set({ ticked: [...ticked, id] });
    rememberStyles([id]);
  };
  const [add, isAdding] = useOnce(async () => {
    const done = await act('pictures:upload', { folder: FIRST_FOLDER });
    if (!done) return;
    if (done.refused[0]) say(`${done.refused[0]}.`, true);
    if (done.added.length === 0) return;
    rememberStyles(done.added);
    set({ ticked: [...ticked, ...done.added] });
    setAdded(done.added);
  });
  return (
    <section>
      <div className="sec-row">
        <span className="field-label">In the style of</span>
        {sorted.length > SHOWN && (
          <Button look="link" onClick={() => setShowsAll(!showsAll)}>
            {showsAll ? 'Fewer' : `All ${sorted.length + HOUSE_STYLES.length}`}
          </Button>
        )}
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would be a grid in one browser only */}
      <div className="style-examples" role="group" aria-label="Style examples">
        {HOUSE_STYLES.map(({ id, name }) => (
          <Example
            key={id}
            picture={housePicture(id)}
            name={name}
            title={`${name}: Corvane’s own style, its picture goes with the drawing`}
            isOn={ticked.includes(id)}
            onClick={() => tick(id)}
          />
        ))}
        {shown.map(({ id, name, path }) => (
          <Example
            key={id}
            picture={assetUrl(path, 256)}
            name={name}
            title={name}
            isOn={ticked.includes(id)}
            onClick={() => tick(id)}
          />
        ))}
        <button
          type="button"
          className="style-example"
          title="Add pictures from your computer to the Library"
          aria-label="Add pictures to the Library"
          disabled={isAdding}
          onClick={() => void add()}
        >
          <span className="new">+</span>Yours
        </button>
      </div>
      {added.length > 0 && <AddedPictures ids={added} onDone={() => setAdded([])} />}
    </section>
  );
}

interface ExampleProps {
  picture: string | undefined;
  name: string;
  title: string;
  isOn: boolean;
  onClick: () => void;
}

const Example = ({ picture, name, title, isOn, onClick }: ExampleProps) => (
  <button
    type="button"
    className="style-example"
    title={title}
    aria-pressed={isOn}
    onClick={onClick}
  >
    <img src={picture} alt="" draggable={false} />
    {name}
  </button>
);
