/** The id of the page on which a note is being written. */
export const writingId = (noteId: string): string => `writing-${noteId}`;
