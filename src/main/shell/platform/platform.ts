import { mkdirSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { isFolder } from '@main/basics/folders';
import { openPath, showItemInFolder } from '@main/basics/openPath';
import { trashItem } from '@main/basics/trashItem';
import { EXPORTS_DIR } from '@main/store/campaignFiles';
import { linkOut, refuseLinkOut } from '@main/store/linksOut';
import type { FileFilter, FilePlace, FileQuestion } from '@shared/shell/fileDialog';
import type { PaperSize } from '@shared/shell/paper';
import type { Core } from '../core';
import { placesOfThisComputer } from './places';

interface OpenDialogOptions {
  title: string;
  buttonLabel: string;
  properties?: ('openFile' | 'openDirectory' | 'multiSelections')[];
  filters?: FileFilter[];
  /** Where it starts; else where a dialog with this purpose was last confirmed. */
  defaultPath?: string;
  /** What the folder is remembered for. The title, unless that names a card or a file. */
  purpose?: string;
}

/**
 * What lies outside the program, seen from the window that asks: the game master's files and
 * folders, other programs, the clipboard, printed pages.
 */
export class Platform {
  constructor(
    private readonly core: Core,
    private readonly windowId: string,
  ) {}

  /** How long the game master took to choose files. */
  choosingMs = 0;

  readonly openPath = openPath;
  readonly showItemInFolder = showItemInFolder;
  readonly trashItem = trashItem;

  async showOpenDialog(options: OpenDialogOptions) {
    const { title, buttonLabel, properties = ['openFile'], filters = [], defaultPath } = options;
    const filePaths = await this.#choose(options.purpose ?? title, defaultPath, {
      kind: properties.includes('openDirectory') ? 'folder' : 'open',
      title,
      buttonLabel,
      several: properties.includes('multiSelections'),
      filters,
      name: '',
    });
    return { canceled: filePaths.length === 0, filePaths };
  }

  /** Null when that was cancelled. */
  async chooseFolder(options: { title: string; buttonLabel: string }): Promise<string | null> {
    const { filePaths } = await this.showOpenDialog({ ...options, properties: ['openDirectory'] });
    return filePaths[0] ?? null;
  }

  /** Asks where to save a file, starting in the campaign's exports. Null when that was cancelled. */
  async saveAs(title: string, defaultName: string, filters: FileFilter[]): Promise<string | null> {
    const [file] = await this.#choose(title, this.#savesInto(), {
      kind: 'save',
      title,
      buttonLabel: 'Save',
      several: false,
      filters,
      name: defaultName,
    });
    return file ?? null;
  }

  /** The open campaign's folder for what the game master takes out of Corvane. */
  exportsDir(): string {
    if (!this.core.campaign) throw new Error('No campaign is open');
    refuseLinkOut(this.core.campaign.folder, EXPORTS_DIR);
    const folder = join(this.core.campaign.folder, EXPORTS_DIR);
    mkdirSync(folder, { recursive: true });
    return folder;
  }

  /** A stranger's campaign can't say where files are saved to. */
  #savesInto(): string | undefined {
    const { campaign } = this.core;
    return campaign && linkOut(campaign.folder, EXPORTS_DIR) ? undefined : this.exportsDir();
  }

  /** Puts a PNG on the clipboard. */
  async copyImage(png: Uint8Array): Promise<void> {
    const done = await this.core.questions.ask(this.windowId, 'copy', {
      png: Buffer.from(png).toString('base64'),
    });
    if (done?.failure) throw new Error(`The picture could not be copied: ${done.failure}`);
  }

  /** HTML as a PDF on paper of that size; the page's own page rule doesn't count. */
  renderPdf(html: string, size: PaperSize, marginMm = 0): Promise<Buffer> {
    return this.core.renderer.renderPdf(html, size, marginMm);
  }

  /** HTML as one JPEG of the whole page. */
  renderJpg(html: string, size: PaperSize): Promise<Buffer> {
    return this.core.renderer.renderJpg(html, size);
  }

  /** The ways into the file system that the file dialog offers. */
  async places(): Promise<FilePlace[]> {
    const { campaign } = this.core;
    const places = await placesOfThisComputer();
    if (!campaign) return places;
    return [{ kind: 'campaign', name: 'This campaign', folder: campaign.folder }, ...places];
  }

  async #choose(
    purpose: string,
    start: string | undefined,
    question: Omit<FileQuestion, 'folder'>,
  ): Promise<string[]> {
    const { profile, questions } = this.core;
    const folder = await firstFolder(start, profile.lastFolder(purpose), homedir());
    const askedAt = Date.now();
    const choice = await questions.ask(this.windowId, 'files', { ...question, folder });
    this.choosingMs += Date.now() - askedAt;
    if (!choice) return [];
    const paths = choice.paths.map((path) => resolve(path));
    // A typed path can lead elsewhere than the folder that was shown.
    const isShown = paths[0] === resolve(choice.folder);
    if (!start) profile.setLastFolder(purpose, isShown ? choice.folder : dirname(paths[0]!));
    return paths;
  }
}

async function firstFolder(...folders: (string | undefined)[]): Promise<string> {
  for (const folder of folders) if (folder && (await isFolder(folder))) return resolve(folder);
  return resolve('/');
}
