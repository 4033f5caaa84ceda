import type { Attributes } from '@shared/cards/cards';
import { type EntityType, HAS_STATBLOCK } from '@shared/store/cardTypes';
import { readStatBlock, statLine } from '@shared/store/statBlock';

export interface LostField {
  key: string;
  label: string;
  text: string;
}

/**
 * What a card keeps but no longer shows once it is of another type: the numbers of its stat block. Its
 * texts all stay in sight, those without a field of their own under "Other details".
 */
export function lostFieldsOnTypeChange(
  from: EntityType,
  to: EntityType,
  attributes: Attributes,
): LostField[] {
  if (!HAS_STATBLOCK.includes(from) || HAS_STATBLOCK.includes(to)) return [];
  const statBlock = readStatBlock(attributes.statblock);
  const text = statBlock && statLine(statBlock);
  return text ? [{ key: 'statblock', label: 'Stat block', text }] : [];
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
