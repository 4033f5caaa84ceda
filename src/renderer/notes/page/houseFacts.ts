import type { SheetView } from '@shared/cards/sheet';
import {
  byScore,
  readBuilding,
  SECRET_KIND_LABELS,
  withPeopleInHistory,
} from '@shared/places/building';
import { formatPrice, scaledPrice } from '@shared/places/prices';

/** What one asks a building for at the table, by heading: prices to say aloud, beds, what is heard there. */
export function houseFacts(sheet: SheetView, campaignPct: number): Record<string, string> {
  const { type, attributes } = sheet.entity;
  if (type !== 'BUILDING') return {};
  const { stock, rooms, secrets, patrons, priceScale } = withPeopleInHistory(
    readBuilding(attributes),
    sheet.peopleInHistory ?? [],
  );
  const around = (campaignPct * (sheet.placePriceScale ?? 100)) / 100;
  const priceHere = (cp: number) => formatPrice(scaledPrice(cp, around, priceScale));
  const lines = <Item extends { removed?: boolean }>(items: Item[], line: (item: Item) => string) =>
    items
      .filter(({ removed }) => !removed)
      .map(line)
      .join('\n');
  return {
    Prices: lines(
      stock,
      ({ name, qty, price }) => `${name}: ${qty === 0 ? 'sold out' : priceHere(price)}`,
    ),
    'Free rooms': lines(
      rooms.filter(({ status }) => status === 'free'),
      ({ no, name, price }) => `${name || `Room ${no}`}: ${priceHere(price)}`,
    ),
    'Heard here, by roll': lines([...secrets].sort(byScore), ({ score, kind, text, patronId }) => {
      const who = patrons.find(({ id, removed }) => id === patronId && !removed)?.name;
      return `${score} · ${SECRET_KIND_LABELS[kind]}${who ? ` (${who})` : ''}: ${text}`;
    }),
  };
}
