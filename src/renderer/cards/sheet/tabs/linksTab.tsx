import { linkRows } from '../links/linkRows';
import { SheetLinksPanel } from '../links/SheetLinksPanel';
import { NotesSections } from '../panels/NotesSections';
import { useSheet } from '../useSheet';
import { Column } from './layouts';
import { notesTab } from './notesTab';
import type { SheetTab } from './sheetTabs';

/** Whom and what the card is tied to; where it has no tab for its notes, they stand here, too. */
export const linksTab: SheetTab = {
  label: (sheet) => `Links/Secrets/Notes (${linkRows(sheet).length})`,
  Body: () => (
    <Column>
      <SheetLinksPanel />
      {notesTab.label(useSheet().sheet) === null && <NotesSections />}
    </Column>
  ),
};
