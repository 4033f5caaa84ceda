import { posix } from 'node:path';
import type { Campaign } from '@main/campaign';
import type { FileUser } from '@shared/store/storage';

/**
 * Every row that can name a file: what the game master calls it, whether it is in History, and the
 * values it names files in. A table that begins to name files gets its line here.
 */
const NAMING_FILES = `
  SELECT name, status = 'defunct', attributes FROM entity
  UNION ALL SELECT name, status = 'defunct', json_array(image_path) FROM map
  UNION ALL SELECT name, status = 'defunct', json_array(image_path) FROM style_example
  UNION ALL SELECT title, status = 'defunct', json_array(file, json(versions)) FROM note_doc
  UNION ALL -- Which pictures are in a note stands in its file only.
    SELECT 'Notes', 0, json_array('notes/pictures') WHERE EXISTS (SELECT 1 FROM note_doc)
  UNION ALL
    SELECT coalesce(content ->> 'name', 'A board'), status = 'defunct', content
    FROM board_item WHERE kind = 'image'
  UNION ALL
    SELECT iif(key = 'world_outline', 'World map outline', 'Campaign settings'), 0, value
    FROM campaign_settings`;

/** A text in JSON that can be a path: everything stored lies in a folder under `assets`. */
const PATH = /"(?:cv-asset:\/\/campaign\/|assets\/)?([^"\\?]+\/[^"\\?]+)/g;

/** The recognised text of a scanned book lies beside it. */
const SCAN = /\.scan$/;

/** Answers what uses a stored file: what names it, or names the folder it lies in. */
export function fileUsers(campaign: Campaign): (path: string) => FileUser[] {
  /** By path, the users' names and whether all of that name are in History. */
  const users = new Map<string, Map<string, boolean>>();
  const rows = campaign.db.prepare<[], [string, 0 | 1, string]>(NAMING_FILES).raw().all();
  for (const [name, inHistory, values] of rows) {
    for (const [, path] of values.matchAll(PATH)) {
      const names = users.get(path!) ?? new Map<string, boolean>();
      names.set(name, (names.get(name) ?? true) && inHistory === 1);
      users.set(path!, names);
    }
  }
  for (const { file, name } of campaign.tokens()) {
    users.set(file, new Map([[name, false]]));
  }
  return (path) =>
    [...new Set([path, posix.dirname(path), path.replace(SCAN, '')])].flatMap((named) =>
      Array.from(users.get(named) ?? [], ([name, inHistory]) => ({ name, inHistory })),
    );
}
