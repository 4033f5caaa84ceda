import { openDialog } from '@renderer/kit';
import { EventDialog } from './EventDialog';
import type { EventDraft } from './eventDraft';

/** Opens the event dialog over whatever screen is shown. */
export const openEvent = (draft: EventDraft): void =>
  openDialog((onClose) => <EventDialog draft={draft} onClose={onClose} />);
