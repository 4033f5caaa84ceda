import type { RowStatus } from '@shared/shell/schemas';
import { table } from './table';

/** A notes file; every version is a file of its own under `assets`. */
export interface NoteDocRow {
  id: string;
  title: string;
  kind: 'word' | 'pdf' | 'text' | 'picture';
  file: string;
  original_name: string;
  /** Newest first; `at` is when that file stopped being the current one. */
  versions: { file: string; at: string }[];
  folder: string;
  status: RowStatus;
  created_at: string;
  updated_at: string;
}

/** A picture of the Library. */
export interface StyleExampleRow {
  id: string;
  name: string;
  image_path: string;
  created_at: string;
  status: RowStatus;
  folder: string;
  /** The uses it is a style example for. */
  style_for: string[];
  tags: Record<string, string>;
}

export const noteTables = {
  note_doc: table<NoteDocRow, 'versions' | 'folder' | 'status'>(
    `CREATE TABLE note_doc (
      id TEXT PRIMARY KEY,
      title TEXT NOT NULL,
      kind TEXT NOT NULL,
      file TEXT NOT NULL,
      original_name TEXT NOT NULL,
      versions TEXT NOT NULL DEFAULT '[]',
      folder TEXT NOT NULL DEFAULT '',
      status TEXT NOT NULL DEFAULT 'active',
      created_at TEXT NOT NULL,
      updated_at TEXT NOT NULL
    );`,
    { json: ['versions'] },
  ),

  style_example: table<StyleExampleRow, 'status' | 'folder' | 'style_for' | 'tags'>(
    `CREATE TABLE style_example (
      id TEXT PRIMARY KEY,
      name TEXT NOT NULL,
      image_path TEXT NOT NULL,
      created_at TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active',
      folder TEXT NOT NULL DEFAULT 'Art',
      style_for TEXT NOT NULL DEFAULT '["battle"]',
      tags TEXT NOT NULL DEFAULT '{}'
    );`,
    { json: ['style_for', 'tags'] },
  ),
};
