import {
  CheckBox,
  openDialog,
  PlainTextField,
  Segments,
  Select,
  Tabs,
  useTypeColour,
} from '@renderer/kit';
import { runJob } from '@renderer/store/jobs';
import { useAnswer, useLastAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { listed } from '@shared/basics/listed';
import type { CardRef } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import {
  PAPER_LABELS,
  type PageFormat,
  type PagesWish,
  PRINTED_TYPES,
  type PrintKind,
} from '@shared/exports/printing';
import type { PaperSize } from '@shared/shell/paper';
import { type CSSProperties, useState } from 'react';
import { ExportDialog, TableCandle } from './ExportDialog';
import { PaperLeaf } from './PaperLeaf';
import { savedAt, useExport } from './useExport';

interface PrintPagesProps {
  /** Without one, it is chosen in the dialog. */
  kind?: PrintKind;
  /** Without them, they are. */
  entityIds?: readonly string[];
  title?: string;
  onClose: () => void;
}

/** Prints cards, or saves them as pictures. What isn't given is chosen there. */
export const openPrintPages = (given: Omit<PrintPagesProps, 'onClose'> = {}): void =>
  openDialog((onClose) => <PrintPagesDialog {...given} onClose={onClose} />);

const KINDS: { value: PrintKind; label: string; title: string }[] = [
  {
    value: 'letters',
    label: 'Letters',
    title: 'Each card is a letter of its own, signed with “from” if the card has one',
  },
  { value: 'sheets', label: 'Sheets', title: 'Stat block, abilities and bio' },
  {
    value: 'board',
    label: 'Notice board',
    title: 'Quests, handouts and rumours as notes on a board, for your players to choose from',
  },
];

const PAPERS = Object.entries(PAPER_LABELS).map(([value, label]) => ({
  value: value as PaperSize,
  label,
}));

function PrintPagesDialog({ kind: givenKind, entityIds, title, onClose }: PrintPagesProps) {
  const [kind, setKind] = useState<PrintKind>(givenKind ?? 'sheets');
  // Whoever has sealed a letter wants no sheet of it as well.
  const [chosenFor, setChosenFor] = useState<Partial<Record<PrintKind, readonly string[]>>>({});
  const chosen = entityIds ?? chosenFor[kind] ?? [];
  const [playerSafe, setPlayerSafe] = useState(false);
  const [includeNotes, setIncludeNotes] = useState(true);
  const [hand, setHand] = useState<PagesWish['hand']>('handwritten');
  const [seal, setSeal] = useState(true);
  const [boardTitle, setBoardTitle] = useState(title || 'Notices');
  const [format, setFormat] = useState<PageFormat>('pdf');
  const [size, setSize] = useState<PaperSize>('A4');

  const wish: PagesWish = {
    kind,
    entityIds: [...chosen],
    size,
    playerSafe,
    includeNotes,
    hand,
    seal,
    title: (kind === 'board' ? boardTitle : title) ?? '',
  };
  const [save, isSaving] = useExport(async () => {
    const path = await runJob('export:pages', { ...wish, format });
    return path ? savedAt(path) : undefined;
  }, onClose);
  const isSeveral = chosen.length > 1 && kind !== 'board';

  return (
    <ExportDialog
      title={title ? `Print or save: ${title}` : 'Print or save cards'}
      job="export:pages"
      tablePx={864}
      save={{
        label: format === 'pdf' ? 'Save PDF…' : 'Save JPG…',
        busyLabel: 'Making it…',
        run: () => void save(),
        isBusy: isSaving,
        disabled: chosen.length === 0,
      }}
      onClose={onClose}
      choices={
        <>
          {!givenKind && (
            <Tabs
              label="What to print"
              className="export-kinds"
              value={kind}
              choices={KINDS}
              onChange={setKind}
            />
          )}
          {!entityIds && (
            <CardChoice
              kind={kind}
              chosen={chosen}
              onChange={(ids) => setChosenFor({ ...chosenFor, [kind]: ids })}
            />
          )}
          {kind === 'sheets' && (
            <div className="export-ticks">
              <CheckBox checked={playerSafe} onChange={setPlayerSafe}>
                Player copy: only shows what is known to the party
              </CheckBox>
              {playerSafe ? (
                <p className="hint">
                  Whoever they haven’t met is “Unknown”. Tick what they know on the card’s sheet.
                </p>
              ) : (
                <CheckBox checked={includeNotes} onChange={setIncludeNotes}>
                  Include DM notes
                </CheckBox>
              )}
            </div>
          )}
          {kind === 'letters' && (
            <div className="export-ticks">
              <span className="field-label">Writing</span>
              <Segments
                label="Writing"
                value={hand}
                choices={[
                  { value: 'handwritten', label: 'Handwritten' },
                  { value: 'printed', label: 'Printed' },
                ]}
                onChange={setHand}
              />
              <CheckBox checked={seal} onChange={setSeal}>
                Wax seal
              </CheckBox>
            </div>
          )}
          {kind === 'board' && (
            <PlainTextField
              id="export-board-title"
              label="Board title"
              maxLength={200}
              value={boardTitle}
              required
              onCommit={setBoardTitle}
            />
          )}
          <div className="export-pair">
            <Select
              id="export-format"
              label="Format"
              value={format}
              options={[
                { value: 'pdf', label: 'PDF, to print' },
                { value: 'jpg', label: isSeveral ? 'JPG images, one per card' : 'JPG image' },
              ]}
              onChange={setFormat}
            />
            <Select
              id="export-paper"
              label="Paper"
              value={size}
              options={PAPERS}
              onChange={setSize}
            />
          </div>
        </>
      }
    >
      <Preview wish={wish} />
      <TableCandle />
    </ExportDialog>
  );
}

interface CardChoiceProps {
  kind: PrintKind;
  chosen: readonly string[];
  onChange: (chosen: readonly string[]) => void;
}

/** The cards that make sense as such a page. */
function CardChoice({ kind, chosen, onChange }: CardChoiceProps) {
  const all = useWindow((s) => s.wordLinks?.cards);
  const colourOf = useTypeColour();
  const types = PRINTED_TYPES[kind];
  const cards = all?.filter(({ type }) => types.includes(type)) ?? [];
  const toggle = ({ id }: CardRef, isOn: boolean) =>
    onChange(isOn ? [...chosen, id] : chosen.filter((one) => one !== id));
  return (
    <section className="export-cards" aria-label="Cards">
      <header>
        <span className="field-label">Cards</span>
        <i>{chosen.length} chosen</i>
      </header>
      {cards.length === 0 && (
        <p className="hint">
          No{' '}
          {listed(
            types.map((type) => TYPE_LABELS[type]),
            'or',
          )}{' '}
          cards yet.
        </p>
      )}
      <div>
        {cards.map((card) => (
          <CheckBox
            key={card.id}
            checked={chosen.includes(card.id)}
            onChange={(isOn) => toggle(card, isOn)}
          >
            <i className="export-dot" style={{ '--tc': colourOf(card.type) } as CSSProperties} />
            {card.name}
          </CheckBox>
        ))}
      </div>
    </section>
  );
}

/** A notice board; else the first page of one card, with the next one behind it. */
function Preview({ wish }: { wish: PagesWish }) {
  const [frontId, setFrontId] = useState<string>();
  const { entityIds, kind } = wish;
  if (entityIds.length === 0) {
    return <p className="export-none">Tick a card, and its page lies here.</p>;
  }
  if (kind === 'board') return <Page wish={wish} />;
  const front = Math.max(entityIds.indexOf(frontId ?? ''), 0);
  const pageOf = (at: number) => ({ ...wish, title: '', entityIds: [entityIds[at]!] });
  const next = (front + 1) % entityIds.length;
  return (
    <>
      {next !== front && <Page wish={pageOf(next)} onFront={() => setFrontId(entityIds[next])} />}
      <Page wish={pageOf(front)} />
    </>
  );
}

function Page({ wish, onFront }: { wish: PagesWish; onFront?: () => void }) {
  const html = useLastAnswer(useAnswer('export:preview', wish));
  const name = useWindow(
    (s) => s.wordLinks?.cards.find(({ id }) => id === wish.entityIds[0])?.name ?? '',
  );
  const place = onFront
    ? { heightPx: 664, left: 356, top: 36 }
    : { heightPx: 702, left: 58, top: 20 };
  return <PaperLeaf {...place} {...{ html, onFront }} size={wish.size} label={name} />;
}
