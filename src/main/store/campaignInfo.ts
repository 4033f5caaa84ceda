import type { Campaign } from '@main/campaign';
import { LAST_MINUTE } from '@shared/basics/schemas';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import { readOutline } from '@shared/store/outline';
import type { CampaignPatch } from '@shared/store/requests';
import { changedTokenSettings, readTokenSettings } from '@shared/store/tokens';
import { filesElsewhere } from './linksOut';
import type { TableRows } from './tables';

const INFO = Symbol('info');

export const campaignInfoOperations = {
  /** The campaign in short; every window asks for it after every change. */
  info(this: Campaign): CampaignInfo {
    this.calendar(); // The core's clock texts follow the open campaign's calendar.
    return this.whileUnchanged(INFO, () => {
      const text = (key: string) => String(this.setting(key) ?? '');
      const priceScale = this.setting('price_scale');
      return {
        name: text('name') || 'Untitled campaign',
        folder: this.folder,
        warning: this.warning ?? filesElsewhere(this.folder),
        globalBoardId: this.globalBoard().id,
        clockMin: this.clockMin(),
        units: this.setting('units') === 'metric' ? 'metric' : 'imperial',
        rulesEdition: this.setting('rules_edition') === '2014' ? '2014' : '2024',
        priceScale: typeof priceScale === 'number' ? priceScale : 100,
        partyName: text('party_name') || 'The party',
        partyColour: text('party_colour') || '#8f2a21',
        artStyle: text('art_style'),
        worldOutline: readOutline(this.setting('world_outline')),
        tokens: readTokenSettings(this.setting('token_settings')),
        gettingStarted: this.setting('getting_started') === 'pending',
        recording: this.runningSession(),
        fightId: this.fightNow(),
        undo: this.log.state(),
        boards: this.boardSettings(),
        homebrew: `${this.folder}|${this.homebrewStamp()}`,
      };
    });
  },

  /** What tells this campaign from every other, wherever its folder lies. */
  ownId(this: Campaign): string {
    return this.globalBoard().id;
  },

  updateCampaign(this: Campaign, patch: CampaignPatch): void {
    const values = {
      name: patch.name,
      rules_edition: patch.rulesEdition,
      moon_offset_days: patch.moonOffsetDays,
      units: patch.units,
      art_style: patch.artStyle,
      price_scale: patch.priceScale,
      world_outline: patch.worldOutline,
      token_settings: patch.tokens && changedTokenSettings(this.info().tokens, patch.tokens),
      party_name: patch.partyName,
      party_colour: patch.partyColour,
    };
    this.setSettings(values, labelFor(patch));
  },

  finishGuide(this: Campaign): void {
    this.setSetting('getting_started', 'done', 'Finished the getting started guide');
  },

  /** The campaign minute it is now. */
  clockMin(this: Campaign): number {
    const stored = Math.round(Number(this.setting('clock_min') ?? 0)) || 0;
    return Math.max(0, Math.min(stored, LAST_MINUTE));
  },

  /** The board that belongs to no storyline. */
  globalBoard(this: Campaign): TableRows['board'] {
    const board = this.rows('board', 'storyline_id IS NULL LIMIT 1')[0];
    if (!board) throw new Error('Campaign has no global board');
    return board;
  },
};

function labelFor(patch: CampaignPatch): string {
  if (patch.partyName !== undefined) return `Renamed the party to ${patch.partyName}`;
  if (patch.partyColour !== undefined) return 'Changed the party line colour';
  if (patch.artStyle !== undefined) return 'Changed the art style';
  if (patch.worldOutline !== undefined) return 'Changed the world map outline';
  if (patch.tokens !== undefined) return 'Changed the token settings';
  return 'Changed campaign settings';
}
