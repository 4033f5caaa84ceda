import { Button } from '@renderer/kit';
import { accountFlags, apiRequest } from '@renderer/store/site';
import { say } from '@renderer/store/useWindow';
import { useEffect, useState } from 'react';
import { openFromSite } from './openFromSite';

interface DeletedCampaign {
  id: string;
  name: string;
  deletedAt: string;
  goneAt: string;
}

/** What the website has besides the account's own campaigns. It is read again with each new `version`. */
export function OfferedCampaigns({ version }: { version: unknown }) {
  const [deleted, setDeleted] = useState<DeletedCampaign[]>([]);
  const [example, setExample] = useState<string | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: `version` says when
  useEffect(() => {
    apiRequest<DeletedCampaign[]>('/api/deleted').then(setDeleted, ({ message }: Error) =>
      say(message, true),
    );
    // Without one there is nothing to offer, and nothing to say.
    if (!accountFlags.guest) {
      apiRequest<string | null>('/api/free-campaign').then(setExample, () => {});
    }
  }, [version]);
  return (
    <>
      {example && (
        <section aria-labelledby="example-heading">
          <h2 id="example-heading">Example campaign</h2>
          <p>
            A ready-to-run campaign to explore. If you make changes you want to keep, create a free
            account to save the altered campaign.
          </p>
          <Button
            title="Creates your own copy of this example campaign in your account"
            onClick={() => void openFromSite(apiRequest('/api/free-campaign', {}))}
          >
            Add the example “{example}”
          </Button>
        </section>
      )}
      {deleted.length > 0 && (
        <section aria-labelledby="deleted-heading">
          <h2 id="deleted-heading">Deleted campaigns</h2>
          <ul className="site-rows">
            {deleted.map(({ id, name, deletedAt, goneAt }) => (
              <li key={id}>
                <span>
                  <b>{name}</b>
                  <small>
                    deleted on {day(deletedAt)}, this file will be permanently removed on{' '}
                    {day(goneAt)}
                  </small>
                </span>
                <Button
                  onClick={() => void openFromSite(apiRequest('/api/deleted/restore', { id }))}
                >
                  Restore
                </Button>
              </li>
            ))}
          </ul>
        </section>
      )}
    </>
  );
}

const day = (time: string): string => new Date(time).toLocaleDateString();
