import { gather } from '@shared/basics/gather';
import { commitImportOperations } from './import/commitImport';
import { draftOperations } from './import/drafts';
import { knownFileOperations } from './import/knownFiles';
import { importNotesOperations } from './importNotes';
import { logNoteOperations } from './library/logNotes';
import { masterNoteOperations } from './library/masterNotes';
import { noteSearchOperations } from './library/searchNotes';
import { sectionCardOperations } from './library/sectionCards';
import { noteDocOperations } from './noteDocs';
import { noteFolderOperations } from './noteFolders';
import { noteMentionOperations } from './noteMentions';
import { noteReadingOperations } from './noteReading';
import { noteSettingOperations } from './noteSettings';
import { notesScreenOperations } from './notesScreen';
import { prepNoteOperations } from './prepNote';
import { savedNoteOperations } from './savedNotes';
import { trashNoteOperations } from './trashNote';
import { wordCopyOperations } from './wordCopies';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const notesOperations = gather(
  noteDocOperations,
  noteSettingOperations,
  noteFolderOperations,
  notesScreenOperations,
  noteReadingOperations,
  noteMentionOperations,
  savedNoteOperations,
  importNotesOperations,
  draftOperations,
  knownFileOperations,
  commitImportOperations,
  wordCopyOperations,
  prepNoteOperations,
  logNoteOperations,
  noteSearchOperations,
  masterNoteOperations,
  sectionCardOperations,
  trashNoteOperations,
);
