import { Candle } from '@renderer/calendar/Candle';
import { Button, IconButton, useMenu, useOnce } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { accountFlags, IS_WEB } from '@renderer/store/site';
import { TRASH } from '@renderer/store/system';
import { query, useWindow } from '@renderer/store/useWindow';
import type { RecentCampaign } from '@shared/shell/platformRequests';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import { Ellipsis, FolderOpen } from 'lucide-react';
import { type FormEvent, useEffect, useState } from 'react';
import { JobsInCorner } from '../frame/JobsCorner';
import { AccountPanel } from '../site/AccountPanel';
import { OfferedCampaigns } from '../site/OfferedCampaigns';
import { UploadCampaign } from '../site/UploadCampaign';
import { whenIdle } from '../windows/ShownScreen';
import { DeleteCampaignDialog } from './DeleteCampaignDialog';
import { RenameCampaignDialog } from './RenameCampaignDialog';
import { SettingsButton } from './SettingsButton';

/** What the main window shows while no campaign is open. */
export function StartScreen() {
  const [recent, setRecent] = useState<RecentCampaign[] | null>(null);
  const loadRecent = async () => setRecent((await query('profile:recent')) ?? []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen shows
  useEffect(() => void loadRecent(), []);
  const [openFolder] = useOnce(() => open(query('campaign:openDialog')));
  // The picture takes longer to paint than all words.
  const [hasChart, setChart] = useState(false);
  useEffect(() => whenIdle(() => setChart(true)), []);

  return (
    <main className="desk-screen desk-theme start-screen">
      {hasChart && <div className="start-chart" aria-hidden="true" />}
      <SettingsButton />
      <JobsInCorner />
      {/* index.html says the same, before this has been read. */}
      <div className="start-hero">
        <h1 className="start-title">Corvane</h1>
        <p className="start-line">
          Prepare your world, run your sessions, keep the record. {whereItIs()}
        </p>
      </div>
      <Candle className="start-candle" />
      {recent && (
        <div className="parchment-sheet start-sheet">
          <NewCampaign isFirst={recent.length === 0} />
          <section aria-labelledby="open-heading">
            <h2 id="open-heading">Open a campaign</h2>
            {recent.length === 0 && <p className="muted">No recent campaigns yet.</p>}
            <ul className="recent">
              {recent.map((campaign, i) => (
                <RecentRow
                  // biome-ignore lint/suspicious/noArrayIndexKey: renamed or deleted, the row at its place keeps the keyboard
                  key={i}
                  campaign={campaign}
                  isNewest={i === 0}
                  onChanged={loadRecent}
                />
              ))}
            </ul>
            {IS_WEB ? (
              <UploadCampaign label="Upload a campaign (.zip or .rar)…" />
            ) : (
              <Button icon={FolderOpen} onClick={() => void openFolder()}>
                Open a campaign folder…
              </Button>
            )}
          </section>
          {IS_WEB && <OfferedCampaigns version={recent} />}
          {IS_WEB && <AccountPanel recent={recent} />}
        </div>
      )}
      {phoneLayout && recent?.[0] && <OpenNewest campaign={recent[0]} />}
    </main>
  );
}

/** Whose eyes it is for. */
function whereItIs(): string {
  if (!IS_WEB) return 'Local data only.';
  return accountFlags.guest
    ? 'You are trying Corvane as a guest: what you change is gone when this tab closes. Create a free account to keep it, or to start a campaign of your own.'
    : 'Campaign data can only be accessed by your account.';
}

const { openCampaign } = useWindow.getState();

/** Opens what was answered, unless the game master cancelled the choice or the request failed. */
async function open(answer: Promise<CampaignInfo | null | undefined>): Promise<void> {
  const info = await answer;
  if (info) await openCampaign(info);
}

function NewCampaign({ isFirst }: { isFirst: boolean }) {
  const [name, setName] = useState('');
  // The field has the focus again before the desk opens: one Enter too many must not ask twice.
  const [create, isCreating] = useOnce(async () => {
    if (name.trim()) await open(query('campaign:create', { name: name.trim() }));
  });
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    void create();
  };
  return (
    <section aria-labelledby="new-heading">
      <h2 id="new-heading">New campaign</h2>
      <form className="start-new" onSubmit={onSubmit}>
        <input
          className="input"
          aria-label="Campaign name"
          placeholder="Campaign name, for example The Drowned Crown"
          maxLength={200}
          value={name}
          onChange={(event) => setName(event.target.value)}
          // With no campaign yet, this is the one thing to do.
          autoFocus={isFirst}
        />
        <Button look="main" submit disabled={!name.trim() || isCreating}>
          Create…
        </Button>
      </form>
      {!IS_WEB && (
        <p className="hint">
          Choose where to store campaign files (notes, images, roll tables) and backups
        </p>
      )}
    </section>
  );
}

const lastPart = (folder: string) => folder.split(/[\\/]/).at(-1);

/** The campaign that was played last, under the thumb. */
function OpenNewest({ campaign: { folder, name } }: { campaign: RecentCampaign }) {
  const [go, isOpening] = useOnce(() => open(query('campaign:openRecent', { folder })));
  return (
    <div className="phone-open on-paper">
      <Button look="main" disabled={isOpening} onClick={() => void go()}>
        Open {name}
      </Button>
    </div>
  );
}

interface RecentRowProps {
  campaign: RecentCampaign;
  isNewest: boolean;
  onChanged: () => Promise<void>;
}

function RecentRow({ campaign, isNewest, onChanged }: RecentRowProps) {
  const { folder, name } = campaign;
  const [asking, setAsking] = useState<'rename' | 'delete' | null>(null);
  const close = () => setAsking(null);
  const [goOn] = useOnce(async () => {
    const info = await query('campaign:openRecent', { folder });
    if (info) await openCampaign(info);
    else await onChanged(); // its folder may be gone
  });
  const { button, menu } = useMenu(`More for ${name}`, () => [
    { label: 'Rename…', hint: 'The campaign and its folder', onClick: () => setAsking('rename') },
    {
      label: 'Delete…',
      hint: IS_WEB ? 'Kept 7 days in Deleted campaigns' : `Moves its folder to ${TRASH}`,
      danger: true,
      onClick: () => setAsking('delete'),
    },
  ]);
  return (
    <li>
      <button
        type="button"
        className="recent-go"
        // Enter goes on with the campaign of last time.
        autoFocus={isNewest}
        onClick={() => void goOn()}
      >
        <b>{name}</b>
        {(!IS_WEB || lastPart(folder) !== name) && (
          <span className="hint">{IS_WEB ? lastPart(folder) : folder}</span>
        )}
      </button>
      <IconButton icon={Ellipsis} label={`More for ${name}`} title="Rename or delete" {...button} />
      {menu}
      {asking === 'rename' && (
        <RenameCampaignDialog campaign={campaign} onClose={close} onRenamed={onChanged} />
      )}
      {asking === 'delete' && (
        <DeleteCampaignDialog campaign={campaign} onClose={close} onDeleted={onChanged} />
      )}
    </li>
  );
}
