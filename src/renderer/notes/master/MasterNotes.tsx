import { Button } from '@renderer/kit';
import { runJob } from '@renderer/store/jobs';
import { useAnswer, useLastAnswer } from '@renderer/store/useAnswer';
import { say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { MasterSection } from '@shared/notes/libraryRequests';
import type { NotesScreenView } from '@shared/notes/noteDocs';
import type { NoteHeading } from '@shared/notes/noteLines';
import { useRef, useState } from 'react';
import { FindField } from '../library/FindField';
import { HeadingsToggle } from '../library/NoteHeadings';
import { MasterSectionView } from './MasterSectionView';

/** Every note of the campaign in one long page, with its own contents. */
export function MasterNotes({ view }: { view: NotesScreenView }) {
  const sections = useAnswer('notes:master');
  const outline = useAnswer('notes:outline');
  const [query, setQuery] = useState('');
  const [editing, setEditing] = useState<string | null>(null);
  /** In a small window the list lies in the page's head while it is wanted. */
  const [isListed, setListed] = useState(false);
  const page = useRef<HTMLDivElement>(null);
  const found = useFound(query.trim());
  if (!sections) return <p className="loading">Loading…</p>;
  const shown = found ? sections.filter(({ id }) => found.has(id)) : sections;

  const show = (id: string, heading?: NoteHeading, at = 0) => {
    const section = page.current!.querySelector(`[data-section="${CSS.escape(id)}"]`);
    section?.scrollIntoView();
    if (heading) showWhenRead(section!, heading.text, at);
  };
  return (
    <div className="master-notes">
      <nav aria-label="Contents of the master notes" data-closed={!isListed || undefined}>
        <FindField label="Search the master notes" query={query} onChange={setQuery} />
        <Button
          look="bar"
          className="master-switch"
          pressed={isListed}
          onClick={() => setListed(!isListed)}
        >
          Contents
        </Button>
        {found && (
          <p className="hint" role="status">
            {shown.length} of {counted(sections.length, 'note')} match
          </p>
        )}
        <ul>
          {shown.map((section) => (
            <ContentsRow
              key={section.id}
              section={section}
              headings={outline?.headings[section.id.replace(/^(doc|session):/, '')] ?? []}
              onShow={show}
            />
          ))}
        </ul>
        <footer>
          <Button onClick={() => void saveAsWord()}>Save as Word…</Button>
          <p className="hint">
            In Word, the headings show in the Navigation pane. Rule books are left out.
          </p>
        </footer>
      </nav>
      <div className="master-page" ref={page}>
        {shown.map((section) => (
          <MasterSectionView
            key={section.id}
            section={section}
            view={view}
            isEditing={editing === section.id}
            setEditing={(isEditing) => setEditing(isEditing ? section.id : null)}
          />
        ))}
      </div>
    </div>
  );
}

/** The sections that have these words; null while nothing is looked for. */
function useFound(q: string): ReadonlySet<string> | null {
  const [asked, ask] = useState('');
  // A blank question has no answer: the last one is asked again, and not shown.
  if (q && q !== asked) ask(q);
  const answer = useLastAnswer(useAnswer('notes:masterFind', { q: q || asked || '-' }));
  return q && answer ? new Set(answer) : null;
}

interface ContentsRowProps {
  section: MasterSection;
  headings: readonly NoteHeading[];
  onShow: (id: string, heading?: NoteHeading, at?: number) => void;
}

function ContentsRow({ section: { id, title }, headings, onShow }: ContentsRowProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <li>
      {headings.length > 0 && (
        <HeadingsToggle title={title} isOpen={isOpen} onClick={() => setOpen(!isOpen)} />
      )}
      <button type="button" onClick={() => onShow(id)}>
        {title}
      </button>
      {isOpen && (
        <ul className="note-headings">
          {headings.map((heading, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: its place is what a heading is known by
            <li key={at} data-level={heading.level}>
              <button type="button" onClick={() => onShow(id, heading, at)}>
                {heading.text}
              </button>
            </li>
          ))}
        </ul>
      )}
    </li>
  );
}

const LONGEST_WAIT_MS = 3000;

/** A section is read when it comes into view. */
function showWhenRead(section: Element, text: string, at: number): void {
  const find = () => {
    const headings = [...section.querySelectorAll('.written :is(h1, h2, h3)')].filter((heading) =>
      heading.textContent?.trim(),
    );
    const sameText = headings.filter((heading) => heading.textContent?.trim() === text);
    const heading = sameText.includes(headings[at]!) ? headings[at] : sameText[0];
    heading?.scrollIntoView();
    return !!heading;
  };
  if (find()) return;
  const reading = new MutationObserver(() => {
    if (find()) reading.disconnect();
  });
  reading.observe(section, { childList: true, subtree: true });
  setTimeout(() => reading.disconnect(), LONGEST_WAIT_MS);
}

async function saveAsWord(): Promise<void> {
  const path = await runJob('notes:masterDocx');
  if (path) say(`Saved ${path}`);
}
