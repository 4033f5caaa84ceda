import { CardTextContext } from '@renderer/calendar/dateWords/CardTextContext';
import { LinkedText } from '@renderer/kit';
import { houseFacts } from '@renderer/notes/page/houseFacts';
import { useWindow } from '@renderer/store/useWindow';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import {
  type CardField,
  descriptionField,
  SECRET,
  SUMMARY,
  tabFields,
} from '@shared/stats/cardFields';

/** What is asked for first at the table; the other texts follow in their usual order. */
const FIRST = ['appearance', 'voice', 'motivation', 'goals', 'hook', 'text'];

/** A card in the order in which the table needs it: seen, heard, wanted, hidden. */
export function CardTexts({ sheet }: { sheet: SheetView }) {
  const { id, type, name, attributes } = sheet.entity;
  const campaignPct = useWindow((s) => s.info?.priceScale ?? 100);
  const main = descriptionField(type);
  const others = tabFields(type).filter(({ key }) => key !== main.key && key !== 'occupation');
  const rank = ({ key }: CardField) => (FIRST.includes(key) ? FIRST.indexOf(key) : FIRST.length);
  const fields = [...others.toSorted((a, b) => rank(a) - rank(b)), SECRET];
  const told = fields.flatMap(({ key, label }) => {
    const text = textOf(attributes, key).trim();
    return text ? [[label, text] as const] : [];
  });
  const facts = Object.entries(houseFacts(sheet, campaignPct)).filter(([, text]) => text);
  // The summary stands under the name, unless an occupation does.
  const summary = textOf(attributes, 'occupation') && textOf(attributes, SUMMARY.key);
  const first = textOf(attributes, main.key) || summary;
  return (
    <CardTextContext entityId={id} entityName={name}>
      {first && (
        <p>
          <LinkedText text={first} />
        </p>
      )}
      {[...facts, ...told].map(([label, text]) => (
        <p key={label}>
          <b>{label}</b> <LinkedText text={text} />
        </p>
      ))}
      {!first && facts.length + told.length === 0 && (
        <p className="muted">Nothing is written here yet.</p>
      )}
    </CardTextContext>
  );
}
