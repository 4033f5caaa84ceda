import type { Campaign } from '@main/campaign';
import { counted } from '@shared/basics/counted';
import { type FolderAction, folderName, isWithin, withParents } from '@shared/notes/noteDocs';

interface NewOrder {
  docs?: string[];
  folders?: string[];
  /** Notes that change their folder with their place. */
  move?: { ids: string[]; folder: string };
}

export const noteFolderOperations = {
  /** Every folder that was made or that holds a note, with those around it. */
  allNoteFolders(this: Campaign): string[] {
    const used = this.listedNotes().map(({ folder }) => folder);
    return withParents([...this.madeFolders(), ...used.filter(Boolean)]);
  },

  setNoteFolder(this: Campaign, ids: string[], folder: string): void {
    const notes = ids.map((id) => this.noteRow(id));
    const what = notes.length === 1 ? notes[0]!.title : `${notes.length} notes`;
    const label = folder
      ? `Moved ${what} to the folder ${folder}`
      : 'Took notes out of their folder';
    this.log.run(label, (write) => {
      for (const id of ids) write.update('note_doc', id, { folder });
    });
  },

  setNoteOrder(this: Campaign, { move, ...order }: NewOrder): void {
    const notes = (move?.ids ?? []).map((id) => this.noteRow(id));
    const moved = notes.filter(({ folder }) => folder !== move!.folder);
    const what = notes.length === 1 ? notes[0]!.title : `${notes.length} notes`;
    const label = moved.length > 0 ? `Moved ${what}` : 'Changed the order of the notes';
    this.log.run(label, (write) => {
      for (const { id } of moved) write.update('note_doc', id, { folder: move!.folder });
      this.setSetting('note_order', { ...this.noteOrder(), ...order }, label);
    });
  },

  noteFolder(this: Campaign, action: FolderAction): void {
    switch (action.action) {
      case 'create':
        createFolder(this, action.path);
        break;
      case 'rename':
        renameFolder(this, action.from, action.to);
        break;
      case 'delete':
        deleteFolder(this, action.path);
        break;
      case 'link': {
        const { [action.path]: _, ...others } = this.folderLinks();
        const name = folderName(action.path);
        this.setSetting(
          'note_folder_links',
          action.card ? { ...others, [action.path]: action.card } : others,
          action.card ? `Linked the folder ${name} to a card` : `Unlinked the folder ${name}`,
        );
      }
    }
  },
};

function createFolder(campaign: Campaign, path: string): void {
  if (campaign.allNoteFolders().includes(path)) return;
  const label = `New notes folder ${folderName(path)}`;
  campaign.setSetting('notes_folders', [...campaign.madeFolders(), path], label);
}

/** Moves all that is in the folder with it; what is in History stays as it was. */
function renameFolder(campaign: Campaign, from: string, to: string): void {
  if (isWithin(to, from)) return;
  const renamed = (path: string) => (isWithin(path, from) ? to + path.slice(from.length) : path);
  const [oldName, newName] = [folderName(from), folderName(to)];
  const label =
    oldName === newName
      ? `Moved the folder ${newName}`
      : `Renamed the folder ${oldName} to ${newName}`;
  const links = Object.entries(campaign.folderLinks());
  const order = campaign.noteOrder();
  campaign.log.run(label, (write) => {
    for (const { id, folder } of notesIn(campaign, from)) {
      write.update('note_doc', id, { folder: renamed(folder) });
    }
    campaign.setSettings(
      {
        notes_folders: unique([...campaign.madeFolders().map(renamed), to]),
        note_folder_links:
          links.length > 0
            ? Object.fromEntries(links.map(([path, card]) => [renamed(path), card]))
            : undefined,
        note_order: order.folders.some((path) => isWithin(path, from))
          ? { ...order, folders: unique(order.folders.map(renamed)) }
          : undefined,
      },
      label,
    );
  });
}

function deleteFolder(campaign: Campaign, path: string): void {
  const notes = notesIn(campaign, path);
  const also = notes.length > 0 ? ` (${counted(notes.length, 'note')} to History)` : '';
  const label = `Deleted the folder ${folderName(path)}${also}`;
  const stays = (other: string) => !isWithin(other, path);
  const links = Object.entries(campaign.folderLinks());
  campaign.log.run(label, (write) => {
    for (const { id } of notes) write.update('note_doc', id, { status: 'defunct' });
    campaign.setSettings(
      {
        notes_folders: campaign.madeFolders().filter(stays),
        note_folder_links:
          links.length > 0
            ? Object.fromEntries(links.filter(([folder]) => stays(folder)))
            : undefined,
      },
      label,
    );
  });
}

const notesIn = (campaign: Campaign, path: string) =>
  campaign.rows('note_doc', "status = 'active'").filter(({ folder }) => isWithin(folder, path));

const unique = (paths: string[]): string[] => [...new Set(paths)];
