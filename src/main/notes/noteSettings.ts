import type { Campaign } from '@main/campaign';
import { isRecord } from '@shared/basics/isRecord';
import { NoteMeta } from '@shared/notes/noteDocs';

const NOTE_METAS = Symbol('note metas');

interface Order {
  docs: string[];
  folders: string[];
}

/** What a campaign keeps of its notes besides their files. What of a setting doesn't read is left out. */
export const noteSettingOperations = {
  noteOrder(this: Campaign): Order {
    const stored = this.setting('note_order');
    const order = isRecord(stored) ? stored : {};
    return { docs: texts(order.docs), folders: texts(order.folders) };
  },

  /** The folders that the game master made; they stay when nothing is in them any more. */
  madeFolders(this: Campaign): string[] {
    return texts(this.setting('notes_folders'));
  },

  /** By folder, the card that it is about. */
  folderLinks(this: Campaign): Record<string, string> {
    const stored = this.setting('note_folder_links');
    const links = Object.entries(isRecord(stored) ? stored : {});
    return Object.fromEntries(links.filter((link): link is [string, string] => isText(link[1])));
  },

  noteMetas(this: Campaign): Record<string, NoteMeta> {
    const stored = this.setting('note_meta');
    return this.madeOf(NOTE_METAS, [JSON.stringify(stored)], () => {
      const metas = Object.entries(isRecord(stored) ? stored : {});
      return Object.fromEntries(
        metas.flatMap(([id, meta]) => {
          const read = NoteMeta.safeParse(meta);
          return read.success ? [[id, read.data]] : [];
        }),
      );
    });
  },

  setNoteMeta(this: Campaign, id: string, meta: NoteMeta): void {
    const { title } = this.noteRow(id);
    const metas = this.noteMetas();
    const isSame = JSON.stringify(metas[id]?.sections) === JSON.stringify(meta.sections);
    const label = `Changed the ${isSame ? 'pictures' : 'sections'} of the note ${title}`;
    this.setSetting('note_meta', { ...metas, [id]: meta }, label);
  },

  /** In the order in which they got their stars. */
  starredNotes(this: Campaign): string[] {
    return texts(this.setting('notes_starred'));
  },

  starNote(this: Campaign, id: string, on: boolean): void {
    const label = `${on ? 'Starred' : 'Unstarred'} the note ${this.noteRow(id).title}`;
    const others = this.starredNotes().filter((starred) => starred !== id);
    this.setSetting('notes_starred', on ? [...others, id] : others, label);
  },
};

const isText = (value: unknown): value is string => typeof value === 'string';
const texts = (value: unknown): string[] => (Array.isArray(value) ? value.filter(isText) : []);
