import type { Campaign } from '@main/campaign';

type Reader<T extends object> = (...values: unknown[]) => T;

const readBefore = new WeakMap<Campaign, Map<Reader<object>, { texts: string; value: object }>>();

/**
 * What a reader makes of these settings, worked out again only when their stored texts differ: a
 * calendar or a thousand events take a while to check, and are asked for after every change anywhere.
 * What it gives is only to be read.
 */
export function readSettings<T extends object>(
  campaign: Campaign,
  keys: readonly string[],
  read: Reader<T>,
): T {
  const query = campaign.db
    .prepare<[string], string>('SELECT value FROM campaign_settings WHERE key = ?')
    .pluck();
  const stored = keys.map((key) => query.get(key));
  const texts = JSON.stringify(stored);

  const kept = readBefore.get(campaign) ?? new Map();
  readBefore.set(campaign, kept);
  const last = kept.get(read);
  if (last?.texts === texts) return last.value as T;
  const value = read(...stored.map((text) => (text === undefined ? undefined : JSON.parse(text))));
  kept.set(read, { texts, value });
  return value;
}
