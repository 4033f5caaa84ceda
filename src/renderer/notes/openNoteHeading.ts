import { useBoard } from '@renderer/store/useBoard';

/** Opens a notes file at one of its headings; -1 is its top. */
export function openNoteHeading(documentId: string, heading: number): void {
  useBoard.setState({ notesTab: 'notes', notesOpenId: documentId, notesOpenHeading: heading });
  void useBoard.getState().goTo('import');
}
