import { join } from 'node:path';
import { AiProfile } from '@main/ai/aiProfile';
import { logError } from '@main/basics/errorLog';
import { isThere } from '@main/basics/folders';
import { JsonFile } from '@main/basics/jsonFile';
import { RecentCampaign } from '@shared/shell/platformRequests';
import { WindowPlace } from '@shared/shell/windowPlace';
import { z } from 'zod';
import type { Address } from './lastAddress';

const MAX_RECENT = 10;

/** `profile.json`: what this computer remembers between two starts. Unknown fields are kept. */
const Profile = z.looseObject({
  recent: z.array(RecentCampaign).default([]),
  /** Where each kind of window stood, by a key such as "main" or "screen/board". */
  windows: z.record(z.string(), WindowPlace).default({}),
  /** Where the file dialog was last confirmed, by what it was opened for. */
  folders: z.record(z.string(), z.string()).default({}),
  port: z.int().min(0).max(65_535).default(0),
  appHost: z.string().default(''),
  ...AiProfile.shape,
});

export class ProfileStore {
  readonly #file: JsonFile<typeof Profile>;

  constructor(userData: string) {
    this.#file = new JsonFile(join(userData, 'profile.json'), Profile);
  }

  /** Newest first, without those whose folder is gone. */
  async recent(): Promise<RecentCampaign[]> {
    const { recent } = this.#file.value;
    const present = await Promise.all(
      recent.map(({ folder }) => isThere(join(folder, 'campaign.db'))),
    );
    return recent.filter((_, i) => present[i]);
  }

  /** Puts an opened campaign first among the recent ones. */
  opened(folder: string, name: string): void {
    const opened = { folder, name, openedAt: new Date().toISOString() };
    this.#editRecent((recent) => [
      opened,
      ...recent.filter((campaign) => campaign.folder !== folder),
    ]);
  }

  /** The campaign keeps its place in the list. */
  renamed(folder: string, now: { folder: string; name: string }): void {
    this.#editRecent((recent) =>
      recent
        .filter((campaign) => campaign.folder === folder || campaign.folder !== now.folder)
        .map((campaign) => (campaign.folder === folder ? { ...campaign, ...now } : campaign)),
    );
  }

  forgotten(folder: string): void {
    this.#editRecent((recent) => recent.filter((campaign) => campaign.folder !== folder));
  }

  windowPlace(key: string): WindowPlace | undefined {
    return this.#file.value.windows[key];
  }

  setWindowPlace(key: string, place: WindowPlace): void {
    this.#remember({ windows: { ...this.#file.value.windows, [key]: place } });
  }

  /** For `lastAddress` of the next start. */
  setAddress({ port, appHost }: Address): void {
    const last = this.#file.value;
    if (port !== last.port || appHost !== last.appHost) this.#remember({ port, appHost });
  }

  lastFolder(purpose: string): string | undefined {
    return this.#file.value.folders[purpose];
  }

  setLastFolder(purpose: string, folder: string): void {
    this.#remember({ folders: { ...this.#file.value.folders, [purpose]: folder } });
  }

  get ai(): AiProfile {
    return this.#file.value;
  }

  /** Fails when the choice can't be kept: the next question would go to another service. */
  async changeAi(edit: (before: AiProfile) => Partial<AiProfile>): Promise<void> {
    await this.#file.change((profile) => ({ ...profile, ...edit(profile) }));
  }

  /** For the end of the program: nothing that was remembered is lost. */
  written(): Promise<void> {
    return this.#file.written();
  }

  #editRecent(edit: (recent: RecentCampaign[]) => RecentCampaign[]): void {
    this.#remember({ recent: edit(this.#file.value.recent).slice(0, MAX_RECENT) });
  }

  /** What is only convenient to know must not make an opened campaign fail: a full disk is logged. */
  #remember(fields: Partial<z.infer<typeof Profile>>): void {
    this.#file
      .change((profile) => ({ ...profile, ...fields }))
      .catch((failure) => logError('saving the profile', failure));
  }
}
