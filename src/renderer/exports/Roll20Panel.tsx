import { Button, Dialog, DialogFoot, Mark, openDialog, Tabs, useOnce } from '@renderer/kit';
import { TokenTile } from '@renderer/pictures/tokens/TokenTile';
import { copy } from '@renderer/store/clipboard';
import { IS_LINUX } from '@renderer/store/system';
import { useAnswer, useAnswerOrFailure } from '@renderer/store/useAnswer';
import { query, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { Roll20Export } from '@shared/exports/roll20';
import type { TokenEntry } from '@shared/pictures/tokens';
import type { MapInfo } from '@shared/places/maps';
import { type MouseEvent, useState } from 'react';

interface Roll20PanelProps {
  entityIds: string[];
  title: string;
  /** The battle map that goes with them. */
  mapId?: string | null;
  onClose: () => void;
}

/** Characters and creatures for a game of Roll20: macros to paste, or a script that makes them there. */
export const openRoll20 = (given: Omit<Roll20PanelProps, 'onClose'>): void =>
  openDialog((onClose) => <Roll20Panel {...given} onClose={onClose} />);

const WAYS = [
  { value: 'paste', label: 'Paste macros' },
  { value: 'script', label: 'API script (Roll20 Pro)' },
] as const;

function Roll20Panel({ entityIds, title, mapId, onClose }: Roll20PanelProps) {
  const [way, setWay] = useState<(typeof WAYS)[number]['value']>('paste');
  const { answer, failure } = useAnswerOrFailure('roll20:export', { entityIds });
  const name = title.replace(/^Roll20:\s*/, '') || 'Roll20';
  return (
    <Dialog open wide kind="roll20" title={title} onClose={onClose}>
      {failure && <p className="problem">{failure}</p>}
      {!failure && !answer && <p className="muted">Preparing…</p>}
      {!failure && answer && (
        <>
          <Tabs label="How to bring them in" value={way} choices={WAYS} onChange={setWay} />
          {way === 'paste' ? (
            <PasteMacros {...{ answer, name, onClose }} />
          ) : (
            <ImportScript {...{ answer, name }} />
          )}
          {mapId && <BattleMap mapId={mapId} />}
        </>
      )}
      <DialogFoot>
        <Button onClick={onClose}>Close</Button>
      </DialogFoot>
    </Dialog>
  );
}

interface WayProps {
  answer: Roll20Export;
  /** Of the files. */
  name: string;
}

function PasteMacros({ answer, name, onClose }: WayProps & { onClose: () => void }) {
  const { characters } = answer;
  const shown = new Set(characters.map(({ entityId }) => entityId));
  const tokens = (useAnswer('token:list') ?? []).filter(({ entityId }) => shown.has(entityId));
  const [saveTokens, isSaving] = useOnce(() => saveAllTokens(tokens));
  // A token is edited in the Library: nothing of the dialog belongs over it.
  const leaveWithToken = ({ target }: MouseEvent) => {
    if ((target as Element).closest('.coin')) onClose();
  };
  return (
    <>
      <p className="hint">
        To use in Roll20, open the character sheet, go to Attributes & Abilities, add an ability per
        line below and paste its macro. Tick “Show as token action” (optional). Macros are used as
        written.
      </p>
      <div className="btn-row">
        <Button look="main" onClick={() => void copyText(everyMacro(answer), 'every macro')}>
          Copy all
        </Button>
        <Button onClick={() => void saveText(name, everyMacro(answer), 'txt')}>
          Save as text…
        </Button>
        {tokens.length > 0 && (
          <Button
            title="Into the campaign’s exports/tokens folder"
            disabled={isSaving}
            onClick={() => void saveTokens()}
          >
            Save all tokens
          </Button>
        )}
      </div>
      {tokens.length > 0 && (
        <p className="hint">
          {IS_LINUX
            ? 'Tokens: right-click one to copy or save it.'
            : 'Tokens: drag one into Roll20, or right-click it to copy or save it.'}
        </p>
      )}
      {characters.map(({ entityId, name, abilities }) => {
        const token = tokens.find((one) => one.entityId === entityId);
        return (
          <section key={entityId} className="roll20-card" aria-label={name}>
            <header>
              {token && (
                // biome-ignore lint/a11y/noStaticElementInteractions: the token in it is the button
                // biome-ignore lint/a11y/useKeyWithClickEvents: a key on it comes as a click
                <span onClick={leaveWithToken}>
                  <TokenTile token={token} size={64} />
                </span>
              )}
              <h3>{name}</h3>
            </header>
            {abilities.length === 0 && <p className="muted">This card has no abilities.</p>}
            {abilities.map((ability, at) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two abilities can be the same
              <div key={at} className="roll20-ability">
                <b>{ability.name}</b>
                {ability.tokenAction && <Mark>Token action</Mark>}
                <Button
                  look="link"
                  aria-label={`Copy ${ability.name}`}
                  onClick={() => void copyText(ability.macro, ability.name)}
                >
                  Copy
                </Button>
                <code>{ability.macro}</code>
              </div>
            ))}
          </section>
        );
      })}
    </>
  );
}

function ImportScript({ answer: { script, data, handout }, name }: WayProps) {
  return (
    <ol className="roll20-steps">
      <li>
        <p>
          <b>Once per game:</b> in the game’s Settings › API Scripts (Mod scripts), add a new script
          and paste the Corvane script.
        </p>
        <div className="btn-row">
          <Button onClick={() => void copyText(script, 'the script')}>Copy the script</Button>
          <Button onClick={() => void saveText('corvane-import', script, 'js')}>
            Save as .js…
          </Button>
        </div>
      </li>
      <li>
        <p>
          Create a handout named <code>{handout}</code> and paste this data into its <b>GM Notes</b>{' '}
          ({counted(data.length, 'character')}).
        </p>
        <div className="btn-row">
          <Button look="main" onClick={() => void copyText(data, 'the data')}>
            Copy the data
          </Button>
          <Button onClick={() => void saveText(name, data, 'json')}>Save as .json…</Button>
        </div>
      </li>
      <li>
        <p>
          In the chat box, type <code>!cv-import</code>. Characters that already exist are skipped;{' '}
          <code>!cv-import --replace</code> refreshes all existing ones. This creates characters
          with AC, HP, ability scores, CR and full stat block, including every ability as a token
          action macro.
        </p>
      </li>
    </ol>
  );
}

function BattleMap({ mapId }: { mapId: string }) {
  const map = useAnswer('desk:view')?.maps.find(({ id }) => id === mapId);
  if (!map) return null;
  const { name, gridCols, gridRows } = map;
  return (
    <section className="roll20-map">
      <h3>Battle map: {name}</h3>
      <p>
        {gridCols && gridRows
          ? `Create a Roll20 page ${gridCols} × ${gridRows} units (70 px squares), put the image on the Map layer and stretch it to the page.`
          : 'This map has no grid set; set one under Scale and grid first.'}
      </p>
      <div className="btn-row">
        <Button onClick={() => void saveMap(map)}>Save the map image…</Button>
      </div>
    </section>
  );
}

/** All that can be pasted, with the names that it belongs to. */
const everyMacro = ({ characters }: Roll20Export): string =>
  characters
    .map(({ name, abilities }) =>
      [
        `== ${name} ==`,
        ...abilities.map(
          ({ name, macro, tokenAction }) =>
            `-- ${name}${tokenAction ? ' (token action)' : ''}\n${macro}`,
        ),
      ].join('\n\n'),
    )
    .join('\n\n\n');

async function copyText(text: string, what: string): Promise<void> {
  await copy({ text }).then(
    () => say(`Copied ${what}`),
    ({ message }: Error) => say(`That could not be copied: ${message}`, true),
  );
}

const saySaved = (path: string | null | undefined) => {
  if (path) say(`Saved ${path}`);
};

const saveText = async (name: string, content: string, ext: 'txt' | 'js' | 'json') =>
  saySaved(await query('file:saveText', { name: name.slice(0, 120), content, ext }));

const saveMap = async ({ id }: MapInfo) => saySaved(await query('map:saveImage', { mapId: id }));

async function saveAllTokens(tokens: readonly TokenEntry[]): Promise<void> {
  const folder = await query('token:saveAll', {
    entityIds: tokens.map(({ entityId }) => entityId),
  });
  if (folder) say(`Saved the tokens in ${folder}`);
}
