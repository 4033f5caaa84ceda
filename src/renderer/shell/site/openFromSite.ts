import { query, say, useWindow } from '@renderer/store/useWindow';

/** Opens the campaign whose folder the website answers; a failure is shown. */
export async function openFromSite(folder: Promise<string>): Promise<void> {
  const { openCampaign } = useWindow.getState();
  try {
    const info = await query('campaign:openRecent', { folder: await folder });
    if (info) await openCampaign(info);
  } catch (failure) {
    say((failure as Error).message, true);
  }
}
