import { Button, CheckBox, Tabs } from '@renderer/kit';
import { counted } from '@shared/basics/counted';
import type { ImportDraft } from '@shared/notes/import/draft';
import { TriangleAlert } from 'lucide-react';
import { useRef, useState } from 'react';
import { CardList } from './CardList';
import { CardPage } from './CardPage';
import { CreateBar } from './CreateBar';
import { LinkList, LinkPage } from './Links';
import { QuestionList, QuestionPage } from './Questions';
import { type Part, useReview } from './reviewStore';
import { StorylineList, StorylinePage } from './Storylines';
import { Unread } from './Unread';
import { ExistingCards, useExistingOf } from './useExisting';
import { useOpenItem } from './useOpenItem';
import { useReviewKeys } from './useReviewKeys';

const PARTS: Record<Part, { title: string; List: () => React.ReactNode; Page: PageOf }> = {
  cards: { title: 'Cards', List: CardList, Page: CardPage },
  storylines: { title: 'Storylines', List: StorylineList, Page: StorylinePage },
  links: { title: 'Links', List: LinkList, Page: LinkPage },
  questions: { title: 'Questions', List: QuestionList, Page: QuestionPage },
};
type PageOf = (props: { id: string }) => React.ReactNode;

/** What was found lies on the table as a list; the open one is joined to its page. */
export function ImportReview() {
  const draft = useReview((s) => s.draft)!;
  const part = useReview((s) => s.part);
  const existing = useExistingOf(draft);
  const { id } = useOpenItem();
  const list = useRef<HTMLDivElement>(null);
  useReviewKeys(list);
  const { List, Page } = PARTS[part];
  const open = draft.questions.filter(({ status }) => status === 'open').length;
  const counts = { ...countsOf(draft), questions: open };
  return (
    <ExistingCards value={existing}>
      <main className="import-review" aria-label="What the notes hold">
        <section className="import-found" aria-label="What was found">
          <ReadBy draft={draft} />
          <div className="import-tabs">
            <Tabs
              label="What was found"
              value={part}
              choices={(Object.keys(PARTS) as Part[]).map((value) => ({
                value,
                label: (
                  <>
                    {PARTS[value].title} <i>{counts[value]}</i>
                  </>
                ),
              }))}
              onChange={(next) => useReview.setState({ part: next })}
            />
            {part === 'cards' && <OnlyInferred />}
          </div>
          {/* A press beside its rows brings the keys back, too. */}
          <div ref={list} className="import-list" tabIndex={-1}>
            <Unread draft={draft} />
            {draft.cards.length + draft.storylines.length + draft.unread.length === 0 && (
              <p className="hint">The AI service found nothing to propose in these notes.</p>
            )}
            <List />
          </div>
          <CreateBar draft={draft} />
        </section>
        {id && (
          <section className="import-page on-paper" aria-label="What is open">
            {/* Its fields hand over what was typed as they go. */}
            <Page key={id} id={id} />
          </section>
        )}
      </main>
    </ExistingCards>
  );
}

function OnlyInferred() {
  const onlyInferred = useReview((s) => s.onlyInferred);
  return (
    <CheckBox
      checked={onlyInferred}
      onChange={(onlyInferred) => useReview.setState({ onlyInferred })}
    >
      Only AI suggestions
    </CheckBox>
  );
}

const countsOf = ({ cards, storylines, links }: ImportDraft) => ({
  cards: cards.length,
  storylines: storylines.length,
  links: links.length,
});

function ReadBy({ draft: { source, files, dropped, status } }: { draft: ImportDraft }) {
  const remarks = files.flatMap(({ name, warnings, error }) =>
    [...new Set([...warnings, ...(error ? [error] : [])])].map((text) => `${name}: ${text}`),
  );
  if (dropped > 0) {
    const them = dropped === 1 ? 'was' : 'were';
    remarks.push(`${counted(dropped, 'item')} the AI sent could not be read and ${them} left out.`);
  }
  const [isOpen, setOpen] = useState(false);
  const parts = files.reduce((sum, file) => sum + file.parts, 0);
  const names = files.map(({ name, error }) => (error ? `${name} (failed)` : name));
  return (
    <>
      <p className="import-by" title={names.join(', ')}>
        <b>✦ Read by AI</b>
        <span>
          {source} · {counted(files.length, 'file')}, {counted(parts, 'part')}
        </span>
        {remarks.length > 0 && (
          <Button
            look="bar"
            icon={TriangleAlert}
            aria-expanded={isOpen}
            onClick={() => setOpen(!isOpen)}
          >
            {counted(remarks.length, 'remark')}
          </Button>
        )}
      </p>
      {isOpen && (
        <ul className="import-remarks">
          {remarks.map((text) => (
            <li key={text}>{text}</li>
          ))}
        </ul>
      )}
      {status !== 'open' && (
        <p className="import-used">
          These cards were created. If you took that back, open the import again from the list of
          earlier ones.
        </p>
      )}
    </>
  );
}
