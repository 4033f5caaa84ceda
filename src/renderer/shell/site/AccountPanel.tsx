import { Button } from '@renderer/kit';
import { accountFlags, apiRequest } from '@renderer/store/site';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { query, say, useWindow } from '@renderer/store/useWindow';
import { MB } from '@shared/basics/bytes';
import type { RecentCampaign } from '@shared/shell/platformRequests';
import { SIGN_UP } from '@shared/shell/site';
import { type CSSProperties, useEffect, useState } from 'react';
import { openStorage } from '../setup/storage/openStorage';
import { sizeText } from '../setup/storage/storageWords';
import { limitText } from './siteWords';

/** What the campaigns of an account take, in bytes. */
interface StorageRecord {
  limitMb: number;
  used: number;
  campaigns: { folder: string; name: string; size: number; backups: number }[];
  uploads: number;
}

interface AccountPanelProps {
  recent: RecentCampaign[];
}

/** Who is signed in to the website, and how much room is left there. */
export function AccountPanel({ recent }: AccountPanelProps) {
  const [storage, setStorage] = useState<StorageRecord | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a campaign that is gone has given its room back
  useEffect(() => {
    apiRequest<StorageRecord>('/api/storage').then(setStorage, ({ message }: Error) =>
      say(message, true),
    );
  }, [recent]);
  return (
    <>
      <section aria-labelledby="account-heading">
        <h2 id="account-heading">Account</h2>
        <ul className="site-rows">
          <li>
            <span>
              <b>{accountFlags.guest ? 'Guest' : accountFlags.email}</b>
            </span>
            {accountFlags.guest && (
              <Button onClick={() => dispatchEvent(new Event(SIGN_UP))}>Create an account</Button>
            )}
            <Button onClick={() => void signOut()}>Sign out</Button>
          </li>
        </ul>
      </section>
      {storage && <AccountStorage storage={storage} recent={recent} />}
    </>
  );
}

async function signOut(): Promise<void> {
  if (!(await saveTypedTexts())) return;
  try {
    await apiRequest('/api/sign-out', {});
    location.reload();
  } catch (failure) {
    say((failure as Error).message, true);
  }
}

/** Less than this isn't worth a row. */
const UPLOADS_SHOWN = 100_000;

function AccountStorage({ storage, recent }: AccountPanelProps & { storage: StorageRecord }) {
  const { limitMb, used, campaigns, uploads } = storage;
  const part = Math.min(100, (used / (limitMb * MB)) * 100);
  const nameOf = (folder: string) => recent.find((one) => one.folder === folder)?.name;
  return (
    <section aria-labelledby="storage-heading">
      <h2 id="storage-heading">Storage</h2>
      <meter className="sr" aria-label="Space used" min={0} max={limitMb * MB} value={used} />
      <div
        className={part === 100 ? 'site-meter full' : 'site-meter'}
        style={{ '--v': `${part}%` } as CSSProperties}
      />
      <p className="hint">
        {sizeText(used)} of {limitText(limitMb)} used.
      </p>
      <ul className="site-rows">
        {campaigns
          .toSorted((a, b) => b.size - a.size)
          .map(({ folder, name, size, backups }) => (
            <li key={folder}>
              <span>
                <b>{nameOf(folder) ?? name}</b>
                <small>
                  {sizeText(size)}
                  {backups > 0 && `, backups ${sizeText(backups)} (free)`}
                </small>
              </span>
              <Button
                title="Opens the campaign with its Storage window: pictures, backups, exports, History"
                onClick={() => void openWithStorage(folder)}
              >
                Storage…
              </Button>
            </li>
          ))}
        {uploads >= UPLOADS_SHOWN && (
          <li>
            <span>
              <b>Files being uploaded</b>
              <small>{sizeText(uploads)}, cleared after a day</small>
            </span>
          </li>
        )}
      </ul>
    </section>
  );
}

async function openWithStorage(folder: string): Promise<void> {
  const { openCampaign } = useWindow.getState();
  const info = await query('campaign:openRecent', { folder });
  if (!info) return;
  await openCampaign(info);
  openStorage('files');
}
