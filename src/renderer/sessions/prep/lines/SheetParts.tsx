import { useAnswer } from '@renderer/store/useAnswer';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import type { PrepLineView } from '@shared/sessions/prep';
import { ABILITY_KEYS, readStatBlock, statLine } from '@shared/store/statBlock';

/** The parts of a card's sheet that its line can show, in the order in which it does. */
export const SHEET_PARTS = [
  { key: 'statblock', label: 'Stat block summary' },
  { key: 'personality', label: 'Personality' },
  { key: 'ideals', label: 'Ideals' },
  { key: 'bonds', label: 'Bonds' },
  { key: 'voice', label: 'Voice' },
  { key: 'tactics', label: 'Tactics' },
  { key: 'actions', label: 'Actions' },
  { key: 'spells', label: 'Spells' },
] as const;
export type SheetPart = (typeof SHEET_PARTS)[number]['key'];

export const chosenParts = (stats: string): SheetPart[] =>
  SHEET_PARTS.map(({ key }) => key).filter((key) => stats.split(',').includes(key));

export function SheetParts({ line: { entityId, stats } }: { line: PrepLineView }) {
  const chosen = chosenParts(stats);
  if (!entityId || chosen.length === 0) return null;
  return <Parts entityId={entityId} chosen={chosen} />;
}

function Parts({ entityId, chosen }: { entityId: string; chosen: readonly SheetPart[] }) {
  const sheet = useAnswer('sheet:view', { entityId });
  if (!sheet) return null;
  return (
    <ul className="sheet-parts">
      {SHEET_PARTS.filter(({ key }) => chosen.includes(key)).map(({ key, label }) => (
        <li key={key}>
          <b>{label}:</b> {partText(sheet, key)}
        </li>
      ))}
    </ul>
  );
}

function partText({ entity: { attributes }, abilities }: SheetView, part: SheetPart): string {
  if (part === 'statblock') return blockText(attributes.statblock);
  if (part === 'actions' || part === 'spells') {
    const isShown = (kind: string) => (kind === 'SPELL') === (part === 'spells');
    const names = abilities.filter(({ kind }) => isShown(kind)).map(({ name }) => name);
    return names.join(' · ') || 'None on the card.';
  }
  return textOf(attributes, part).trim() || 'Empty on the card.';
}

function blockText(value: unknown): string {
  const block = readStatBlock(value);
  if (!block) return 'No stat block on this card.';
  const scores = ABILITY_KEYS.map((key) => `${key.toUpperCase()} ${block[key]}`).join(' ');
  const speed = block.speed ? ` · Speed ${block.speed}` : '';
  return `${statLine(block) || 'No stat block details yet'} ${scores}${speed}`;
}
