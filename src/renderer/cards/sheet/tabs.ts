import type { EntityView } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import { KIND_LABELS, readBuilding } from '@shared/places/building';
import { traitsTabLabel } from '@shared/stats/cardFields';
import type { EntityType } from '@shared/store/cardTypes';
import { statBlockOf } from '@shared/store/statBlock';
import { linkRows } from './links/linkRows';

export type SheetTab = 'fight' | 'building' | 'traits' | 'links' | 'notes';

const NOTES_TABS: { [Type in EntityType]?: string } = {
  HANDOUT: 'Handout text and notes',
  QUEST: 'Reward and notes',
};

export const hasNotesTab = (type: EntityType): boolean => type in NOTES_TABS;

/** The parts of a card's sheet, in their order. */
export function tabsOf(sheet: SheetView): { value: SheetTab; label: string }[] {
  const { type, attributes } = sheet.entity;
  const tabs: { value: SheetTab; label: string }[] = [];
  if (statBlockOf(sheet.entity)) tabs.push({ value: 'fight', label: 'Stat block' });
  if (type === 'BUILDING') {
    tabs.push({ value: 'building', label: KIND_LABELS[readBuilding(attributes).kind] });
  } else {
    tabs.push({ value: 'traits', label: traitsTabLabel(type) });
  }
  tabs.push({ value: 'links', label: `Links/Secrets/Notes (${linkRows(sheet).length})` });
  const notes = NOTES_TABS[type];
  if (notes) tabs.push({ value: 'notes', label: notes });
  return tabs;
}

/** Where a sheet opens: monsters and player characters at their numbers. */
export function firstTab(card: EntityView): SheetTab {
  if (card.type === 'BUILDING') return 'building';
  const isForNumbers = card.type === 'MONSTER' || card.type === 'PC';
  return isForNumbers && statBlockOf(card) ? 'fight' : 'traits';
}
