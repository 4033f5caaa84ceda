import { query } from '@renderer/store/useWindow';
import { deskKind } from '../deskKind';
import { NotesWindow } from './NotesWindow';
import { noteTabFields, withTab } from './noteTabs';

export const kind = deskKind({
  title: 'Session Notes',
  size: 'large',
  isMulti: true,
  fields: noteTabFields,
  ofCampaign: ['tabs', 'tab'],
  Body: NotesWindow,
  popOut: () => query('notes:popout'),
  /** A card opens in a tab of its own. */
  whenAsked: (open, { cardId, name }) =>
    cardId ? withTab(open, { kind: 'card', id: String(cardId), name: String(name) }) : open,
});
