import { DrawButton } from '@renderer/ai/DrawButton';
import { openAiServices } from '@renderer/ai/openAiServices';
import type { imageAbilities } from '@renderer/ai/useImageService';
import { Button } from '@renderer/kit';
import { changePrompt, type Mark, PEN_NAMES } from '@shared/pictures/changePrompt';
import { LONGEST_CHANGE, SHORTEST_CHANGE } from '@shared/pictures/drawingRequests';
import { OUTLINE_COLOURS } from '@shared/store/outline';
import { type CSSProperties, useState } from 'react';
import type { DrawForm } from './drawForms';

interface ChangeWordsProps {
  form: DrawForm;
  set: (patch: Partial<DrawForm>) => void;
  /** Everything that is there stays as it is. */
  adds: boolean;
  how: ReturnType<typeof imageAbilities>['change'];
  /** Of the service, once one is chosen. */
  name: string | undefined;
  isBusy: boolean;
  onChange: () => Promise<void>;
}

/** What the marks on the picture mean, those of each colour that was used. */
export const marksOf = ({ marks, meanings }: DrawForm): Mark[] =>
  OUTLINE_COLOURS.filter((colour) => marks.some(({ c }) => c === colour)).map((colour) => ({
    colour,
    label: meanings[colour] ?? '',
  }));

/** Says what is to be changed about a picture, or added to it, and what the marks on it mean. */
export function ChangeWords({ form, set, adds, how, name, isBusy, onChange }: ChangeWordsProps) {
  const [showsWords, setShowsWords] = useState(false);
  const { change, meanings } = form;
  const marks = marksOf(form);
  const sentMarks = how === 'marks' && marks.length > 0 ? marks : undefined;
  const title = adds ? 'Add to this picture' : 'Change this picture';
  if (!how) {
    return (
      <section className="change-words">
        <h3 className="section">{title}</h3>
        <p className="receipt">
          {name
            ? `${name} cannot change a picture it drew. Use Draw again, or choose`
            : 'To change a picture, choose'}{' '}
          OpenAI images, Google Gemini images or Stability AI in{' '}
          <Button look="link" onClick={() => openAiServices('image')}>
            AI services
          </Button>
          .
        </p>
      </section>
    );
  }
  return (
    <section className="change-words">
      <h3 className="section">{title}</h3>
      <textarea
        className="area"
        data-nothing-lost
        rows={3}
        aria-label={adds ? 'What to add' : 'What to change'}
        maxLength={LONGEST_CHANGE}
        placeholder={
          adds
            ? 'e.g. a windmill on the hill, sheep in the field'
            : 'e.g. remove the mountains, replace them with a forest'
        }
        value={change}
        onChange={({ target }) => set({ change: target.value })}
      />
      {how === 'words' ? (
        <p className="hint">{name} takes one picture only, so say in words where.</p>
      ) : marks.length === 0 ? (
        <p className="hint">
          {adds
            ? 'Draw on the picture where each new thing goes, one colour per thing.'
            : 'Draw on the picture to show where.'}
        </p>
      ) : (
        <div className="field">
          <span className="field-label">Your marks</span>
          {marks.map(({ colour }) => (
            <label key={colour} className="mark-meaning">
              <i style={{ '--c': colour } as CSSProperties} />
              <input
                className="input"
                data-nothing-lost
                aria-label={`What the ${PEN_NAMES[colour]} marks mean`}
                placeholder={adds ? 'e.g. a windmill' : 'e.g. forest here'}
                maxLength={200}
                value={meanings[colour] ?? ''}
                onChange={({ target }) =>
                  set({ meanings: { ...meanings, [colour]: target.value } })
                }
              />
            </label>
          ))}
        </div>
      )}
      <div className="btn-row">
        <DrawButton disabled={isBusy || change.trim().length < SHORTEST_CHANGE} onDraw={onChange}>
          {adds ? 'Add to picture' : 'Update picture'}
        </DrawButton>
        <Button
          look="link"
          aria-expanded={showsWords}
          title={`Exactly what is sent, with the picture${sentMarks ? ' and the marked copy' : ''}`}
          onClick={() => setShowsWords(!showsWords)}
        >
          Words being sent
        </Button>
      </div>
      {showsWords && (
        <p className="words-sent">
          {changePrompt(change.trim() || '…', { marks: sentMarks, add: adds })}
        </p>
      )}
    </section>
  );
}
