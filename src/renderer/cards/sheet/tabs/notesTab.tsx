import type { EntityType } from '@shared/store/cardTypes';
import { NotesSections, PlayerTexts } from '../panels/NotesSections';
import { Column } from './layouts';
import type { SheetTab } from './sheetTabs';

const LABELS: { [Type in EntityType]?: string } = {
  HANDOUT: 'Handout text and notes',
  QUEST: 'Reward and notes',
};

/** Texts that are made for the players, with the game master's notes on them. */
export const notesTab: SheetTab = {
  label: ({ entity }) => LABELS[entity.type] ?? null,
  Body: () => (
    <Column>
      <PlayerTexts />
      <NotesSections />
    </Column>
  ),
};
