import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { useAsking } from '@renderer/ai/useAsking';
import { useCost } from '@renderer/ai/useCost';
import { Button, PlainTextField } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { drawingRequests } from '@shared/pictures/drawingRequests';
import type { LibraryPicture } from '@shared/pictures/library';
import type { PicturePatch } from '@shared/pictures/requests';
import {
  ALL_STYLE_USES,
  LONGEST_TAG,
  STYLE_TAG_FIELDS,
  STYLE_TAGS,
  STYLE_USES,
  type StyleTag,
} from '@shared/pictures/styles';

/** Beside a field there is room for one word. */
const SHORT: Partial<Record<StyleTag, string>> = {
  artist: 'Artist',
  medium: 'Medium',
  detail: 'Details',
};

const labelOf = (tag: StyleTag) => SHORT[tag] ?? STYLE_TAG_FIELDS[tag].label;

/** What a picture is a style example for, and how it looks in words: those go into new drawings. */
export function PictureStyle({ picture }: { picture: LibraryPicture }) {
  const { key, name, path, styleFor, tags } = picture;
  const change = (patch: PicturePatch) => act('pictures:update', { key, patch });
  const reading = useAsking(drawingRequests, 'pictures:readStyle', {
    key: path,
    input: () => ({ path }),
  });
  const cost = useCost(reading.size);
  return (
    <>
      <div>
        <span className="field-label">Style example for</span>
        {/* biome-ignore lint/a11y/useSemanticElements: the buttons share one row */}
        <div className="style-uses" role="group" aria-label={`Style example for (${name})`}>
          {ALL_STYLE_USES.map((use) => {
            const isOn = styleFor.includes(use);
            return (
              <button
                key={use}
                type="button"
                aria-pressed={isOn}
                onClick={() => void change({ styleFor: { [use]: !isOn } })}
              >
                {isOn && '✦ '}
                {STYLE_USES[use]}
              </button>
            );
          })}
        </div>
      </div>
      <section className="style-words" aria-label={`Style of ${name}`}>
        <header>
          <span className="field-label">Its style in words</span>
          <Button
            look="link"
            disabled={reading.cannotAsk}
            title="The writing service looks at the picture"
            onClick={() => void reading.ask()}
          >
            {reading.isBusy ? 'Reading…' : `Read with AI${cost ? `, ${cost}` : ''}`}
          </Button>
        </header>
        {STYLE_TAGS.map((tag) => (
          <PlainTextField
            key={tag}
            id={`${key}-${tag}`}
            label={labelOf(tag)}
            wraps
            maxLength={LONGEST_TAG}
            placeholder={`e.g. ${STYLE_TAG_FIELDS[tag].example}`}
            value={tags[tag] ?? ''}
            onCommit={(text) => change({ tags: { [tag]: text } })}
          />
        ))}
      </section>
      <AiSuggestion
        asking={reading}
        uses={[{ label: 'Keep', use: ({ tags }) => change({ tags }) }]}
      >
        {({ tags }) => (
          <dl className="read-tags">
            {STYLE_TAGS.filter((tag) => tags[tag]).map((tag) => (
              <div key={tag} style={{ display: 'contents' }}>
                <dt>{labelOf(tag)}</dt>
                <dd>{tags[tag]}</dd>
              </div>
            ))}
          </dl>
        )}
      </AiSuggestion>
    </>
  );
}
