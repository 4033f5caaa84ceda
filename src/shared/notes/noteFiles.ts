import { isPictureExtension } from '@shared/pictures/pictureFiles';

const NOTE_KINDS = ['word', 'pdf', 'text', 'picture'] as const;
export type NoteKind = (typeof NOTE_KINDS)[number];

/** The files that can become notes. */
export const NOTE_EXTENSIONS = [
  '.txt',
  '.md',
  '.markdown',
  '.docx',
  '.pdf',
  '.png',
  '.jpg',
  '.jpeg',
  '.jfif',
  '.webp',
];

export function noteKind(extension: string): NoteKind {
  const lower = extension.toLowerCase();
  if (lower === '.docx') return 'word';
  if (lower === '.pdf') return 'pdf';
  return isPictureExtension(lower) ? 'picture' : 'text';
}
