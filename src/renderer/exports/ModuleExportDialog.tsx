import { CheckBox, Fold, openDialog, PickField, PlainTextField, Select } from '@renderer/kit';
import { runJob } from '@renderer/store/jobs';
import { useAnswer, useLastAnswer } from '@renderer/store/useAnswer';
import { type BookWish, type BookWords, canBeCover } from '@shared/exports/book';
import { PAPER_LABELS } from '@shared/exports/printing';
import { BOOKS_FOLDER, isWithin } from '@shared/notes/noteDocs';
import { PAPER, type PaperSize } from '@shared/shell/paper';
import { useState } from 'react';
import { ExportDialog } from './ExportDialog';
import { PaperLeaf } from './PaperLeaf';
import { savedAt, useExport } from './useExport';

/** The whole campaign as a printed adventure. */
export const openModuleExport = (): void =>
  openDialog((onClose) => <ModuleExportDialog onClose={onClose} />);

interface ModuleExportProps {
  onClose: () => void;
}

function ModuleExportDialog({ onClose }: ModuleExportProps) {
  const words = useAnswer('module:details');
  return words ? <BookDialog words={words} onClose={onClose} /> : null;
}

/** The first of them is the usual one for such a book. */
const PAPERS = (['Letter', 'A4'] satisfies PaperSize[]).map((value) => ({
  value,
  label: PAPER_LABELS[value],
}));

function BookDialog({ words, onClose }: ModuleExportProps & { words: BookWords }) {
  const [wish, setWish] = useState<BookWish>({
    ...words,
    secrets: true,
    pictures: true,
    maps: true,
    size: 'Letter',
  });
  const change = (patch: Partial<BookWish>) => setWish((last) => ({ ...last, ...patch }));
  const [save, isSaving] = useExport(async () => {
    const path = await runJob('export:module', wish);
    return path ? savedAt(path, 'Module saved (PDF downloaded)') : undefined;
  }, onClose);
  return (
    <ExportDialog
      title="Export as adventure module"
      isBook
      job="export:module"
      tablePx={1040}
      save={{
        label: 'Save PDF…',
        busyLabel: 'Writing the module…',
        run: () => void save(),
        isBusy: isSaving,
        disabled: !wish.title.trim(),
      }}
      onClose={onClose}
      choices={
        <>
          <PlainTextField
            id="module-title"
            label="Title"
            required
            maxLength={200}
            value={wish.title}
            onCommit={(title) => change({ title })}
          />
          <PlainTextField
            id="module-subtitle"
            label="Cover tag line"
            maxLength={300}
            placeholder="A city adventure for four to six characters of levels 3 to 5"
            value={wish.subtitle}
            onCommit={(subtitle) => change({ subtitle })}
          />
          <div className="export-pair">
            <PlainTextField
              id="module-author"
              label="By"
              maxLength={200}
              value={wish.author}
              onCommit={(author) => change({ author })}
            />
            <CoverChoice cover={wish.cover} onChange={(cover) => change({ cover })} />
          </div>
          <PlainTextField
            id="module-introduction"
            label="What it is about"
            multiline
            rows={4}
            maxLength={20_000}
            placeholder="What happens in it, and what draws the players in. Lines that begin with ## become headings."
            value={wish.introduction}
            onCommit={(introduction) => change({ introduction })}
          />
          <NoteChoice noteIds={wish.noteIds} onChange={(noteIds) => change({ noteIds })} />
          <div className="export-ticks">
            <CheckBox checked={wish.secrets} onChange={(secrets) => change({ secrets })}>
              Secrets and DM notes
            </CheckBox>
            <CheckBox checked={wish.pictures} onChange={(pictures) => change({ pictures })}>
              Card pictures
            </CheckBox>
            <CheckBox checked={wish.maps} onChange={(maps) => change({ maps })}>
              Maps and battle maps
            </CheckBox>
          </div>
          <Fold sign="before" label={`Credits and paper · ${PAPER_LABELS[wish.size]}`}>
            <PlainTextField
              id="module-credits"
              label="Credits"
              multiline
              rows={3}
              maxLength={5000}
              placeholder="Writing, maps and art, playtesters."
              value={wish.credits}
              onCommit={(credits) => change({ credits })}
            />
            <Select
              id="module-paper"
              label="Paper"
              value={wish.size}
              options={PAPERS}
              onChange={(size) => change({ size })}
            />
          </Fold>
        </>
      }
    >
      <OpenBook wish={wish} />
    </ExportDialog>
  );
}

function CoverChoice({ cover, onChange }: { cover: string; onChange: (cover: string) => void }) {
  const cards = useAnswer('library:search', { query: '' })?.results ?? [];
  const withPicture = cards.map(({ entity }) => entity).filter(canBeCover);
  return (
    <PickField
      id="module-cover"
      label="Cover picture"
      search="Search cards"
      value={withPicture.some(({ id }) => id === cover) ? cover : ''}
      options={[
        { value: '', label: 'World map' },
        ...withPicture.map(({ id, name }) => ({ value: id, label: name })),
      ]}
      onChange={onChange}
    />
  );
}

interface NoteChoiceProps {
  noteIds: readonly string[];
  onChange: (noteIds: string[]) => void;
}

/** Chapters come in the order in which they were ticked. */
function NoteChoice({ noteIds, onChange }: NoteChoiceProps) {
  const docs = useAnswer('notes:screen')?.docs ?? [];
  const notes = docs.filter(
    ({ kind, folder }) => kind !== 'picture' && !isWithin(folder, BOOKS_FOLDER),
  );
  if (notes.length === 0) return null;
  return (
    <section className="export-cards" aria-label="Notes as chapters">
      <header>
        <span className="field-label">Notes as chapters</span>
        <i>{noteIds.length} chosen</i>
      </header>
      <div>
        {notes.map(({ id, title }) => (
          <CheckBox
            key={id}
            checked={noteIds.includes(id)}
            onChange={(isOn) =>
              onChange(isOn ? [...noteIds, id] : noteIds.filter((one) => one !== id))
            }
          >
            {title}
          </CheckBox>
        ))}
      </div>
    </section>
  );
}

const BOOK_HEIGHT_PX = 632;
const SPINE_PX = 520;

/** The beginnings of two parts of the book beside each other, and the way to the others. */
function OpenBook({ wish }: { wish: BookWish }) {
  const [part, setPart] = useState(2);
  const sample = useLastAnswer(useAnswer('module:sample', { ...wish, part }));
  if (!sample) return null;
  const { pageWidth, heightIn } = PAPER[wish.size];
  const width = (pageWidth * BOOK_HEIGHT_PX) / (heightIn * 96);
  const { parts, pages, left } = sample;
  const nameOf = (at: number) => parts.findLast((part) => part.at <= at)!.name;
  return (
    <>
      <div
        className="export-spread"
        style={{ left: SPINE_PX - width, top: 24, width: 2 * width, height: BOOK_HEIGHT_PX }}
      >
        {pages.map((html, at) => (
          <PaperLeaf
            key={at === 0 ? 'left' : 'right'}
            html={html}
            size={wish.size}
            heightPx={BOOK_HEIGHT_PX}
            left={at * width}
            top={0}
            label={nameOf(left + at)}
          />
        ))}
      </div>
      <nav className="export-parts" aria-label="Parts of the book">
        {parts.map(({ at, name }) => (
          <button
            key={at}
            type="button"
            aria-current={at === left || at === left + 1 || undefined}
            onClick={() => setPart(at)}
          >
            {name}
          </button>
        ))}
      </nav>
    </>
  );
}
