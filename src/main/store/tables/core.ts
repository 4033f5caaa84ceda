import { table } from './table';

/** One setting of the campaign, under its name. */
export interface CampaignSettingsRow {
  key: string;
  value: unknown;
}

export const coreTables = {
  campaign_settings: table<CampaignSettingsRow>({ json: ['value'] }),
};
