import { Button, Empty, OpenFolderButton, openDialog, useOnce } from '@renderer/kit';
import { libraryPlace } from '@renderer/store/libraryPlace';
import { IS_LINUX } from '@renderer/store/system';
import { useAnswer } from '@renderer/store/useAnswer';
import { query, say, useWindow } from '@renderer/store/useWindow';
import type { TokenEntry } from '@shared/pictures/tokens';
import { TOKEN_TYPES } from '@shared/store/tokens';
import { TokenEditor } from './TokenEditor';
import { TokenSettingsDialog } from './TokenSettingsDialog';
import { TokenTile } from './TokenTile';
import { useTokenDrafts } from './tokenDrafts';
import { BORDER_LABELS, TYPE_HEADINGS } from './tokenWords';

/** The token of everyone with a face, as coins on the table; the picked one is changed beside them. */
export function TokensTab() {
  const tokens = useAnswer('token:list');
  const pickedId = libraryPlace.use((place) => place.tokenOf);
  const [saveAll, isSaving] = useOnce(() => saveAllOf(tokens ?? []));
  if (!tokens) return <main className="workspace tokens-tab" aria-busy="true" />;
  const picked = tokens.find(({ entityId }) => entityId === pickedId);
  return (
    <main className="workspace tokens-tab" aria-label="Tokens">
      <section className="coins" aria-label="All tokens">
        <header className="library-top">
          <h2 className="section">Tokens</h2>
          <span className="muted grow">
            {IS_LINUX
              ? 'Right-click one for “Copy” and “Save as…”.'
              : 'Drag one into Roll20, or right-click it.'}
          </span>
          <Button
            look="bar"
            onClick={() => openDialog((onClose) => <TokenSettingsDialog onClose={onClose} />)}
          >
            Token settings…
          </Button>
          <OpenFolderButton look="bar" sub="tokens" />
          <Button
            look="main"
            disabled={isSaving || !tokens.some(({ exists }) => exists)}
            onClick={() => void saveAll()}
          >
            Save all for Roll20
          </Button>
        </header>
        {tokens.length === 0 && (
          <Empty emblem="emblem-npc" title="No tokens yet">
            Give a PC, NPC or monster card a picture.
          </Empty>
        )}
        {TOKEN_TYPES.map((type) => (
          <CoinRow
            key={type}
            tokens={tokens.filter((token) => token.type === type)}
            {...{ type, pickedId }}
          />
        ))}
      </section>
      {picked && <TokenEditor key={picked.entityId} token={picked} />}
    </main>
  );
}

interface CoinRowProps {
  type: TokenEntry['type'];
  tokens: readonly TokenEntry[];
  pickedId: string | null;
}

function CoinRow({ type, tokens, pickedId }: CoinRowProps) {
  const border = useWindow((s) => s.info?.tokens.types[type].border);
  const drafts = useTokenDrafts();
  if (tokens.length === 0 || !border) return null;
  return (
    <>
      <header className="coin-head">
        <h3>{TYPE_HEADINGS[type]}</h3>
        {border === 'none' ? 'no ring' : `${BORDER_LABELS[border].toLowerCase()} ring`}
      </header>
      <div className="coin-row">
        {tokens.map((token) => (
          <TokenTile
            key={token.entityId}
            token={token}
            size={138}
            pressed={token.entityId === pickedId}
          >
            <b>{token.name}</b>
            {drafts[token.entityId] ? (
              <small>not saved yet</small>
            ) : (
              token.own && <small>own look</small>
            )}
          </TokenTile>
        ))}
      </div>
    </>
  );
}

async function saveAllOf(tokens: readonly TokenEntry[]): Promise<void> {
  const entityIds = tokens.map(({ entityId }) => entityId);
  const folder = await query('token:saveAll', { entityIds });
  if (folder) say(`Saved the tokens in ${folder}`);
}
