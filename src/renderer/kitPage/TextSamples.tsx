import {
  type DateWords,
  DateWordsContext,
  LinkedText,
  LinkingTextField,
  StorylineEmblem,
  storylineBannerUrl,
} from '@renderer/kit';
import { WordLinksProvider } from '@renderer/shell/windows/WordLinksProvider';
import { say } from '@renderer/store/useWindow';
import { BANNERS } from '@shared/board/storylineBanners';
import { STORYLINE_EMBLEMS } from '@shared/board/storylineLooks';
import { type ReactNode, useState } from 'react';
import { Section } from './Section';

const NIGHTS = /the night of the (?:full|new) moon/g;

/** Stands in for the calendar: it knows the nights of the moon. */
const NIGHT_WORDS: DateWords = {
  find: (line) =>
    [...line.matchAll(NIGHTS)].map(({ 0: phrase, index }) => ({
      from: index,
      to: index + phrase.length,
      phrase,
      day: 14,
      added: phrase.includes('new'),
    })),
  open: ({ phrase }, { field, sentence }) => say(`${phrase}, in ${field}: ${sentence}`),
  add: (phrase, { sentence }) => say(`${phrase}: ${sentence}`),
};

function Links({ children }: { children: ReactNode }) {
  return (
    <WordLinksProvider>
      <DateWordsContext value={NIGHT_WORDS}>{children}</DateWordsContext>
    </WordLinksProvider>
  );
}

export function LinkingSample({ skin }: { skin: string }) {
  const [text, setText] = useState(
    'She sold the lantern to Dunstan Pell on the night of the full moon.',
  );
  return (
    <Links>
      <LinkingTextField
        id={`${skin}-linked`}
        className="wide"
        label="Text with links and dates"
        value={text}
        onCommit={setText}
        rows={1}
        hint="Saved when you click away. Ctrl+Enter also saves."
      />
    </Links>
  );
}

export function TextSamples({ skin }: { skin: string }) {
  const [notes, setNotes] = useState('');
  const [clue, setClue] = useState('Oriel keeps the ninth bell');
  return (
    <Section name="Texts">
      <Links>
        <div className="w-fields">
          <LinkingTextField
            id={`${skin}-notes`}
            className="wide"
            label="DM notes"
            value={notes}
            onCommit={setNotes}
            placeholder="What only you know"
          />
          <LinkingTextField
            id={`${skin}-same`}
            label="The same, shown elsewhere"
            value={notes}
            onCommit={setNotes}
            rows={2}
          />
          <LinkingTextField
            id={`${skin}-clue`}
            label="At most 30 characters"
            value={clue}
            onCommit={setClue}
            maxLength={30}
            rows={2}
          />
          <LinkingTextField
            id={`${skin}-read`}
            label="Off"
            value="Only Oriel may write here."
            onCommit={() => {}}
            rows={2}
            disabled
          />
        </div>
        <p className="w-more">
          <LinkedText text="To read: Oriel met Dunstan Pell at Gullhallow Light, and oriel is no name." />
        </p>
      </Links>
    </Section>
  );
}

export function StorylineSamples() {
  return (
    <Section name="Storylines">
      <div className="w-emblems">
        {STORYLINE_EMBLEMS.map((emblem) => (
          <StorylineEmblem key={emblem} emblem={emblem} />
        ))}
      </div>
      <div className="w-banners">
        {BANNERS.map(({ key, name, y }) => (
          <div
            key={key}
            style={{
              backgroundImage: `var(--lane-veil), url(${storylineBannerUrl(key)})`,
              backgroundPositionY: `${y}%`,
            }}
            title={name}
          />
        ))}
      </div>
    </Section>
  );
}
