import type { Campaign } from '@main/campaign';

export const settingOperations = {
  /** A setting's value as stored, or undefined when it was never set. */
  setting(this: Campaign, key: string): unknown {
    return this.row('campaign_settings', key)?.value;
  },

  setSetting(this: Campaign, key: string, value: unknown, label: string): void {
    this.setSettings({ [key]: value }, label);
  },

  /** Stores several settings as one step; those without a value stay as they are. */
  setSettings(this: Campaign, values: Record<string, unknown>, label: string): void {
    this.log.run(label, (write) => {
      for (const [key, value] of Object.entries(values)) {
        if (value === undefined) continue;
        if (write.get('campaign_settings', key)) write.update('campaign_settings', key, { value });
        else write.insert('campaign_settings', { key, value });
      }
    });
  },
};
