import { Button, CardPicture, InlineField, TypeEmblem, useOnce, useSidePanel } from '@renderer/kit';
import { prepPlace } from '@renderer/store/prepPlace';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, query, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { PrepPatch } from '@shared/sessions/prep';
import { PrepFinder } from '../finder/PrepFinder';
import { usePrep } from './prepContext';
import { OnePageTest } from './Steps';

interface PrepSideProps {
  /** The card whose name was pressed on the page. */
  cardId: string | null;
  onBack: () => void;
}

/** Beside the page: a look at a card, else spare names and notes. */
export function PrepSide({ cardId, onBack }: PrepSideProps) {
  const { style, grip } = useSidePanel('prep-side', 'right', 300);
  const { id } = usePrep().prep;
  return (
    <aside className="side prep-side on-paper" style={style} aria-label="Beside the page">
      {grip}
      <div className="side-body">
        {cardId ? (
          <CardLook cardId={cardId} onBack={onBack} />
        ) : (
          <>
            <OnePageTest />
            <Finder />
            <SpareNames key={`names ${id}`} />
            <SheetNotes key={`notes ${id}`} />
          </>
        )}
      </div>
    </aside>
  );
}

function Finder() {
  const { prep, view } = usePrep();
  return <PrepFinder prep={prep} sheets={view} openPrep={(number) => prepPlace.set({ number })} />;
}

function CardLook({ cardId, onBack }: { cardId: string; onBack: () => void }) {
  const card = useWindow((s) => s.wordLinks?.cards.find(({ id }) => id === cardId));
  if (!card) return <Button onClick={onBack}>Back to the prep notes</Button>;
  const { type, name, location, picture, summary, notes } = card;
  return (
    <section className="card-look" aria-label={name}>
      <h2>{name}</h2>
      <p className="hint">
        {TYPE_LABELS[type]}
        {location && ` · ${location}`}
      </p>
      {picture ? (
        <CardPicture card={{ attributes: { picture } }} width={512} />
      ) : (
        <TypeEmblem type={type} size={96} />
      )}
      {summary && <p className="prose">{summary}</p>}
      {notes && (
        <>
          <h3 className="section">DM notes</h3>
          <p className="prose">{notes}</p>
        </>
      )}
      <div className="btn-row">
        <Button onClick={() => void useWindow.getState().openSheet(cardId)}>Open full sheet</Button>
        <Button onClick={onBack}>Back to the prep notes</Button>
      </div>
    </section>
  );
}

const useSheetPatch = () => {
  const { id } = usePrep().prep;
  return (patch: PrepPatch) => act('prep:update', { id, patch });
};

function SpareNames() {
  const { number, backupNames } = usePrep().prep;
  const change = useSheetPatch();
  const [roll] = useOnce(async () => {
    const names = await query('prep:rollNames', { count: 4 });
    // They go below what was typed a moment ago.
    if (!names || !(await saveTypedTexts())) return;
    const sheet = await query('prep:view', { number });
    if (!sheet) return;
    await change({ backupNames: [sheet.backupNames.trim(), ...names].join('\n').trim() });
  });
  return (
    <section aria-label="Backup names">
      <header className="prep-side-head">
        <h3 className="section">Backup names</h3>
        <Button look="link" onClick={() => void roll()}>
          Roll 4 names
        </Button>
      </header>
      <InlineField
        id="prep-names"
        className="reads"
        label="Backup names"
        multiline
        rows={2}
        maxLength={10_000}
        placeholder="For people the party meets unexpectedly. One per line."
        value={backupNames}
        onCommit={(backupNames) => change({ backupNames })}
      />
    </section>
  );
}

function SheetNotes() {
  const { notes } = usePrep().prep;
  const change = useSheetPatch();
  return (
    <section aria-label="Notes">
      <h3 className="section">Notes</h3>
      <InlineField
        id="prep-notes"
        className="reads"
        label="Notes"
        multiline
        rows={2}
        maxLength={10_000}
        placeholder="Anything else for this session…"
        value={notes}
        onCommit={(notes) => change({ notes })}
      />
    </section>
  );
}
