import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { sessionLabel } from '@shared/calendar/playDate';
import type { Block, Run } from '@shared/notes/blocks';
import type { PrepLineView, PrepView } from '@shared/sessions/prep';
import type { PrepKind } from '@shared/store/sessionKinds';
import { writeDocx } from './files/docxWriter';

const FOLDER = 'Sessions';

export const prepNoteOperations = {
  /** Keeps a prep sheet as a note, one for each sheet; answers the note's id. */
  async savePrepNote(this: Campaign, prepId: string): Promise<string> {
    const sheet = this.prepView(prepId);
    const title = sessionLabel(sheet.number, sheet.title, sheet.playDate);
    const bytes = writeDocx(prepBlocks(sheet));
    if (sheet.noteDocId) {
      await this.saveNoteVersion(sheet.noteDocId, bytes, 'Saved the prep sheet to');
      if (this.noteRow(sheet.noteDocId).title !== title) {
        this.renameNoteDoc(sheet.noteDocId, title);
      }
      return sheet.noteDocId;
    }
    const file = await this.storeNoteFile({ bytes, ext: '.docx' });
    // A second click came while the first was still writing.
    const meanwhile = this.prepView(prepId).noteDocId;
    if (meanwhile) return meanwhile;
    const id = randomUUID();
    const now = new Date().toISOString();
    this.log.run(`Saved the prep sheet as the note ${title}`, (write) => {
      write.insert('note_doc', {
        id,
        title,
        kind: 'word',
        file,
        original_name: `${title}.docx`,
        folder: FOLDER,
        created_at: now,
        updated_at: now,
      });
      write.update('session_prep', prepId, { note_doc_id: id });
    });
    return id;
  },
};

/** What a list on the sheet says of one of its lines. */
const LISTS: { heading: string; kind: PrepKind; line: (item: PrepLineView) => string }[] = [
  {
    heading: '2. Likely scenes',
    kind: 'scene',
    line: ({ title, locationName, body }) => joined(title, locationName, body),
  },
  {
    heading: '3. Secrets & clues',
    kind: 'discovery',
    line: ({ title, body, locationName, done }) =>
      ticked(joined(title, body, locationName && `where: ${locationName}`), done && 'revealed'),
  },
  {
    heading: '4. NPCs',
    kind: 'npc',
    line: ({ title, entityName, role, body }) =>
      joined(title.trim() || entityName, role.trim() && `wants ${role.trim()}`, body),
  },
  {
    heading: '5. Loose threads',
    kind: 'thread',
    line: ({ title, body, done }) => ticked(body.trim() || title, done && 'followed up'),
  },
];

/** A prep sheet as a text: every heading is there, so an empty sheet can be filled in with a pen. */
function prepBlocks(sheet: PrepView): Block[] {
  const { session, premise, wantNext, items, backupNames, notes } = sheet;
  const names = bullets(backupNames.split('\n'));
  const written = paragraphs(notes);
  return [
    heading('Summary'),
    ...paragraphs(session?.recap ?? ''),
    heading('1. Session opening'),
    ...(premise.trim() ? [paragraph({ text: premise.trim() })] : []),
    ...LISTS.flatMap(({ heading: text, kind, line }) => [
      heading(text),
      ...bullets(items.filter((item) => item.kind === kind).map(line)),
    ]),
    heading('6. Session recap'),
    ...(wantNext.trim()
      ? [
          paragraph(
            { text: 'What the players seem to want next: ', b: true },
            { text: wantNext.trim() },
          ),
        ]
      : []),
    heading('7. World bible updates'),
    ...bullets(
      items.filter(({ kind }) => kind === 'bible').map(({ body, title }) => body.trim() || title),
    ),
    ...(names.length > 0 ? [heading('Backup names'), ...names] : []),
    ...(written.length > 0 ? [heading('Notes'), ...written] : []),
  ];
}

const heading = (text: string): Block => ({ kind: 'h2', runs: [{ text }] });
const paragraph = (...runs: Run[]): Block => ({ kind: 'p', runs });

const paragraphs = (text: string): Block[] =>
  text
    .split(/\n{2,}/)
    .filter((part) => part.trim())
    .map((part) => paragraph({ text: part.trim() }));

const bullets = (lines: string[]): Block[] =>
  lines
    .filter((line) => line.trim())
    .map((line) => ({ kind: 'bullet', runs: [{ text: line.trim() }] }));

const joined = (...parts: (string | null)[]): string =>
  parts
    .map((part) => part?.trim())
    .filter(Boolean)
    .join(' — ');

const ticked = (text: string, mark: string | false): string =>
  mark ? `${text} (${mark})`.trim() : text;
