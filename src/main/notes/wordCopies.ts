import { createHash } from 'node:crypto';
import { readFileSync, statSync } from 'node:fs';
import { copyFile, readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import { unseenJob } from '@main/jobs/job';
import { fileInside } from '@main/store/assetFiles';
import { refuseLinkOut } from '@main/store/linksOut';
import { ownFolder } from '@main/store/ownFolder';
import { safeFolderName } from '@shared/basics/folderNames';
import { inTurn } from '@shared/basics/inTurn';
import { z } from 'zod';
import type { NewVersion } from './noteDocs';

/** Beside the assets: what lies in here is written by other programs. */
const COPIES = 'notes-edit';
const STATE = 'state.json';

const Copy = z.object({
  /** Only a name: a campaign that was copied or moved has copies of its own. */
  name: z.string().regex(/^[^/\\:]+\.docx$/i),
  /** The version it was made from, and what it was like then. */
  from: z.string(),
  mtime: z.number(),
  hash: z.string(),
});
type Copy = z.infer<typeof Copy>;

/** The copies share one file that tells of them, so one is made or taken after the other. */
const turnOf = ({ folder }: Campaign) => `word copies:${folder}`;

/**
 * Stored files never change, so a word processor gets a copy of its own. What is saved there comes back
 * when the game master says so.
 */
export const wordCopyOperations = {
  /** The full path of the copy to open; one with changes that aren't brought in yet stays as it is. */
  editCopy(this: Campaign, id: string): Promise<string> {
    return inTurn(turnOf(this), () => makeCopy(this, id));
  },

  /** The notes whose copy was saved since. */
  editedInWord(this: Campaign): { id: string; title: string }[] {
    return Object.entries(readState(this)).flatMap(([id, copy]) => {
      const note = this.row('note_doc', id);
      const path = copyPath(this, copy.name);
      if (note?.status !== 'active' || !path || !isEdited(path, copy)) return [];
      return [{ id, title: note.title }];
    });
  },

  /** Makes the copy the note's new version, if it can be read. */
  takeWordEdit(this: Campaign, id: string): Promise<NewVersion> {
    return inTurn(turnOf(this), () => takeCopy(this, id));
  },
};

async function makeCopy(campaign: Campaign, id: string): Promise<string> {
  const { title, file } = campaign.noteRow(id);
  const state = readState(campaign);
  const known = state[id];
  const there = known && copyPath(campaign, known.name);
  if (there && (known.from === file || isEdited(there, known))) return there;

  ownFolder(campaign.folder, COPIES);
  const name = known?.name ?? freeName(title, Object.values(state));
  refuseLinkOut(campaign.folder, join(COPIES, name));
  const path = join(campaign.folder, COPIES, name);
  const source = campaign.noteFile(id);
  await replaceFile(path, (copy) => copyFile(source, copy));
  await keepState(campaign, id, { name, from: file, ...lookOf(path) });
  return path;
}

async function takeCopy(campaign: Campaign, id: string): Promise<NewVersion> {
  const copy = readState(campaign)[id];
  const path = copy && copyPath(campaign, copy.name);
  if (!path) throw new Error('The Word copy is gone');
  const look = lookOf(path);
  const bytes = await readFile(path);
  await unseenJob().worker(
    'notes:read',
    { files: [{ path, kind: 'word' }], withText: false },
    (read) => {
      if (read.failure) throw new Error(`${basename(path)} can’t be read: ${read.failure}`);
    },
  );
  const version = await campaign.saveNoteVersion(id, bytes, 'Brought in Word changes to');
  await keepState(campaign, id, { ...copy, ...look, from: campaign.noteRow(id).file });
  return version;
}

function readState(campaign: Campaign): Record<string, Copy> {
  const path = join(campaign.folder, COPIES, STATE);
  let stored: unknown;
  try {
    stored = JSON.parse(readFileSync(path, 'utf8'));
  } catch {
    return {}; // nothing was ever opened, or the file is damaged
  }
  return Object.fromEntries(
    Object.entries(Object(stored)).flatMap(([id, value]) => {
      const copy = Copy.safeParse(value);
      return copy.success ? [[id, copy.data]] : [];
    }),
  );
}

function keepState(campaign: Campaign, id: string, copy: Copy): Promise<void> {
  const state = { ...readState(campaign), [id]: copy };
  return replaceFile(join(campaign.folder, COPIES, STATE), JSON.stringify(state));
}

function copyPath(campaign: Campaign, name: string): string | null {
  const path = fileInside(join(campaign.folder, COPIES), name);
  if (path) refuseLinkOut(campaign.folder, join(COPIES, name));
  return path;
}

/** Two notes of one title have two copies. */
function freeName(title: string, copies: Copy[]): string {
  const taken = new Set(copies.map(({ name }) => name.toLowerCase()));
  const stem = safeFolderName(title, 'Note');
  for (let number = 1; ; number++) {
    const name = `${stem}${number === 1 ? '' : ` ${number}`}.docx`;
    if (!taken.has(name.toLowerCase())) return name;
  }
}

/** A copied campaign has new times on old files, so it is the content that counts. */
function isEdited(path: string, { mtime, hash }: Copy): boolean {
  const { mtimeMs } = statSync(path);
  return mtimeMs !== mtime && hashOf(path) !== hash;
}

const lookOf = (path: string) => ({ mtime: statSync(path).mtimeMs, hash: hashOf(path) });

const hashOf = (path: string): string =>
  createHash('sha1').update(readFileSync(path)).digest('hex');
