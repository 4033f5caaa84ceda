import type { SheetView } from '@shared/board/sheet';
import { KIND_LABELS, readBuilding } from '@shared/places/building';
import { traitsTabLabel } from '@shared/stats/cardFields';
import { type EntityType, HAS_STATBLOCK } from '@shared/store/cardTypes';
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
  if (HAS_STATBLOCK.includes(type)) tabs.push({ value: 'fight', label: 'Stat block' });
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
export function firstTab(type: EntityType): SheetTab {
  if (type === 'BUILDING') return 'building';
  return type === 'MONSTER' || type === 'PC' ? 'fight' : 'traits';
}
