import { type Attributes, textOf } from '@shared/cards/cards';
import { type EntityType, HAS_STATBLOCK } from '@shared/store/cardTypes';
import { readStatBlock, statLine } from '@shared/store/statBlock';
import { tabFields } from './cardFields';

export interface LostField {
  key: string;
  label: string;
  text: string;
}

/** The texts that a card keeps but no longer shows once it is of another type. */
export function lostFieldsOnTypeChange(
  from: EntityType,
  to: EntityType,
  attributes: Attributes,
): LostField[] {
  if (from === to) return [];
  const kept = new Set(tabFields(to).map(({ key }) => key));
  const texts = tabFields(from)
    .filter(({ key }) => !kept.has(key))
    .map(({ key, label }) => ({ key, label, text: textOf(attributes, key).trim() }));

  const losesStatBlock = HAS_STATBLOCK.includes(from) && !HAS_STATBLOCK.includes(to);
  const statBlock = losesStatBlock && readStatBlock(attributes.statblock);
  const numbers = {
    key: 'statblock',
    label: 'Stat block',
    text: statBlock ? statLine(statBlock) : '',
  };
  return [...texts, numbers].filter(({ text }) => text);
}

/** The DM notes with the lost texts written below them. */
export function carryLostFields(notes: string, typeLabel: string, lost: LostField[]): string {
  return [
    notes.trim(),
    `From the ${typeLabel} card:`,
    ...lost.map(({ label, text }) => `${label}: ${text}`),
  ]
    .filter(Boolean)
    .join('\n\n');
}
