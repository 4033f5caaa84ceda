import { type MenuItem, secretItems } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { act, query, useWindow } from '@renderer/store/useWindow';
import { type Block, blockRuns, type Run, runsText } from '@shared/notes/blocks';
import type { Hit } from '@shared/notes/matcher';
import { linkRange } from '@shared/notes/paragraphLinks';
import { askForCard, hasPicture, isCreature } from '../askForCard';
import { changeBlock, changeMeta } from '../changeNote';
import type { NotePageTools } from './noteWords';

/** A place in the text of a note that is pointed at. */
interface Spot {
  at: number;
  block: Block;
  /** Of a table; else 0. */
  cell: number;
  link: Hit | null;
}

export function spotOf(element: Element, blocks: readonly Block[]): Spot | null {
  const at = Number(element.closest<HTMLElement>('[data-at]')?.dataset.at ?? Number.NaN);
  const block = blocks[at];
  if (!block) return null;
  const cell = Number(element.closest<HTMLElement>('[data-cell]')?.dataset.cell ?? 0);
  const [from, to, target] =
    element.closest<HTMLElement>('[data-link]')?.dataset.link?.split(' ') ?? [];
  const link = target ? { from: Number(from), to: Number(to), target } : null;
  return { at, block, cell, link };
}

/** What a right-click in the text offers. */
export function textMenu(
  spot: Spot,
  page: NotePageTools,
  notes: readonly { id: string; title: string }[],
): MenuItem[] {
  const { noteId } = page;
  const inserts: MenuItem[] = [
    { label: 'Insert a card’s picture here…', onClick: () => askPicture(noteId, spot) },
    { label: 'Insert your own picture here…', onClick: () => void askOwnPicture(noteId, spot) },
    {
      label: 'Insert a stat block here…',
      onClick: () =>
        askForCard({
          title: 'Insert a stat block',
          isOffered: isCreature,
          withRules: true,
          onPick: (card) =>
            void changeBlock(noteId, spot, (block) => [
              block,
              { kind: 'stat', card, layout: 'beside', side: 'right' },
            ]),
        }),
    },
  ];
  return spot.link
    ? [...linkItems(spot, spot.link, page, notes), 'separator', ...inserts]
    : [...inserts, 'separator', ...boxItems(noteId, spot), 'separator', ...secretsOf(spot, page)];
}

function linkItems(
  spot: Spot,
  { from, to, target }: Hit,
  { noteId, words, peek }: NotePageTools,
  notes: readonly { id: string; title: string }[],
): MenuItem[] {
  const { openSheet, wordLinks } = useWindow.getState();
  const card = words.cards.get(target);
  const text = runsText(blockRuns(spot.block)[spot.cell]!).slice(from, to);
  const link = (to_: string) =>
    void changeBlock(noteId, spot, (block) => [
      withRuns(block, spot.cell, (runs) => linkRange(runs, from, to, to_)),
    ]);
  return [
    { label: 'Open the sheet', hidden: !card, onClick: () => void openSheet(target) },
    {
      label: 'Show beside the page',
      hidden: target.startsWith('note:') || (!card && phoneLayout),
      onClick: () => peek(target),
    },
    {
      label: 'Show its picture here',
      hidden: !card,
      disabled: !card?.picture,
      onClick: () => putPicture(noteId, spot, target),
    },
    'separator',
    { label: `Stop linking “${text}” here`, onClick: () => link('') },
    {
      label: `Stop linking “${card?.name}” by itself`,
      hint: 'Every note and text box (unticks it on the card)',
      hidden: !card,
      onClick: () =>
        void act('entity:update', { id: target, patch: { attributes: { link_name: false } } }),
    },
    {
      label: `Stop linking “${text}” everywhere`,
      hint: 'Every note and text box',
      hidden: !target.startsWith('term:') || !wordLinks,
      onClick: () => {
        const { own, off } = useWindow.getState().wordLinks!;
        void act('links:set', { own, off: [...off, text.toLowerCase()] });
      },
    },
    {
      label: 'Link to another card…',
      hidden: target.startsWith('term:'),
      onClick: () =>
        askForCard({ title: `Link “${text}” to`, words: text, notes, onPick: (id) => link(id) }),
    },
  ];
}

const BOXES = [
  { kind: 'read', label: 'Convert to read-aloud box' },
  { kind: 'side', label: 'Make this a sidebar' },
] as const;

function boxItems(noteId: string, spot: Spot): MenuItem[] {
  const { block } = spot;
  if (!('runs' in block) || /^h\d$/.test(block.kind)) return [];
  return BOXES.map(({ kind, label }) => {
    const isOn = block.kind === kind;
    const next: Block = { kind: isOn ? 'p' : kind, runs: block.runs };
    return {
      label: isOn ? 'Make this plain text' : label,
      onClick: () => void changeBlock(noteId, spot, () => [next]),
    };
  });
}

function secretsOf({ block, cell }: Spot, { about }: NotePageTools): MenuItem[] {
  const selected = getSelection()!.toString().trim();
  const text = selected || runsText(blockRuns(block)[cell] ?? []);
  return text.trim() ? secretItems(text, selected ? 'this' : 'this paragraph', about) : [];
}

const askPicture = (noteId: string, spot: Spot) =>
  askForCard({
    title: 'Insert a card’s picture',
    isOffered: hasPicture,
    onPick: (card) => putPicture(noteId, spot, card),
  });

function putPicture(noteId: string, spot: Spot, card: string): void {
  void changeMeta(noteId, (meta) =>
    meta.hide?.includes(card) ? { ...meta, hide: meta.hide.filter((id) => id !== card) } : meta,
  );
  void changeBlock(noteId, spot, (block) => [{ kind: 'pic', card, side: 'right' }, block]);
}

async function askOwnPicture(noteId: string, spot: Spot): Promise<void> {
  const file = await query('notedoc:pickPicture');
  if (file)
    await changeBlock(noteId, spot, (block) => [{ kind: 'pic', file, side: 'right' }, block]);
}

/** The same block with other words in one of its cells. */
function withRuns(block: Block, cell: number, change: (runs: Run[]) => Run[]): Block {
  if (block.kind === 'table') {
    let place = 0;
    const rows = block.rows.map((row) =>
      row.map((runs) => (place++ === cell ? change(runs) : runs)),
    );
    return { ...block, rows };
  }
  return 'runs' in block ? { ...block, runs: change(block.runs) } : block;
}
