import { Button } from '@renderer/kit/buttons/Button';
import { ShortField } from '@renderer/kit/fields/ShortField';
import { callChannel } from '@renderer/store/callChannel';
import { edit } from '@renderer/store/edit';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act } from '@renderer/store/useWindow';
import { PRICES_CHECKED } from '@shared/ai/prices';
import type { AiSettingsView } from '@shared/ai/requests';
import type { AiService } from '@shared/ai/services';
import { typedDecimal } from '@shared/basics/numbers';
import { type ReactNode, useEffect, useRef, useState } from 'react';

const LEAST_KEY_LENGTH = 8;

interface Chosen {
  provider: string;
  model: string;
  baseUrl: string;
}

interface ChosenServiceProps {
  service: AiService;
  settings: AiSettingsView;
}

/** What the chosen service needs to be asked: a key, an address, a model; and a short test of it. */
export function ChosenService({ service, settings }: ChosenServiceProps) {
  const { id, kind, blurb, keyUrl, needsKey, editableUrl, references } = service;
  const saved = settings.providers.find((provider) => provider.id === id)!;
  const [typedKey, setTypedKey] = useState('');
  const [isReplacing, setReplacing] = useState(false);
  const [fetched, setFetched] = useState<string[] | null>(null);
  const [running, setRunning] = useState<'test' | 'models' | null>(null);
  const [result, setResult] = useState<{ isGood: boolean; text: string } | null>(null);

  const isReady = typedKey.trim().length >= LEAST_KEY_LENGTH && settings.encryption;
  const canAsk = !needsKey || saved.hasKey || isReady;

  /** What could not be saved stays in its field. */
  const saveKey = async () => {
    const isSaved = (await act('ai:setKey', { provider: id, key: typedKey.trim() })) !== undefined;
    if (isSaved) setTypedKey('');
    if (isSaved) setReplacing(false);
    return isSaved;
  };
  // A key that was pasted is meant, whichever button comes next.
  const leave = useRef(() => {});
  leave.current = () => {
    if (isReady) void act('ai:setKey', { provider: id, key: typedKey.trim() });
  };
  useEffect(() => () => leave.current(), []);
  const newest = async () => {
    const { providers } = await callChannel('ai:settings');
    const { model, baseUrl } = providers.find((provider) => provider.id === id)!;
    return { provider: id, model, baseUrl };
  };
  const run = async (what: 'test' | 'models', ask: (now: Chosen) => Promise<string>) => {
    setRunning(what);
    setResult(null);
    try {
      // A model or an address that is being typed is meant, too.
      const isSaved = (await saveTypedTexts()) && (!isReady || (await saveKey()));
      if (isSaved) setResult({ isGood: true, text: await ask(await newest()) });
    } catch (failure) {
      setResult({ isGood: false, text: (failure as Error).message });
    } finally {
      setRunning(null);
    }
  };
  const test = () => run('test', async (now) => `✓ ${await callChannel('ai:test', now)}`);
  const fetchList = () =>
    run('models', async ({ baseUrl }) => {
      const models = await callChannel('ai:models', { provider: id, baseUrl });
      setFetched(models);
      return models.length === 0
        ? 'None of the service’s models answered a test with your key.'
        : `${models.length} model${models.length === 1 ? '' : 's'} answered a test with your key: pick one from the drop-down next to Model.`;
    });

  const about =
    kind === 'text'
      ? ''
      : references
        ? ' Takes pictures of yours as a style guide.'
        : ' Uses the description only (no example pictures).';
  return (
    <div className="svc-more">
      <p>
        {blurb}
        {about}{' '}
        {keyUrl && (
          <a className="link" href={keyUrl} target="_blank" rel="noreferrer">
            {needsKey ? 'Get a key' : 'Download'}
          </a>
        )}
      </p>
      {needsKey && (
        <Row label="Key">
          {saved.hasKey && !isReplacing ? (
            <>
              <span className="grow">Saved, encrypted</span>
              <Button onClick={() => setReplacing(true)}>Replace</Button>
              <Button look="danger" onClick={() => void act('ai:removeKey', { provider: id })}>
                Remove
              </Button>
            </>
          ) : (
            <>
              <input
                className="input grow"
                type="password"
                autoComplete="off"
                spellCheck={false}
                aria-label="API key"
                placeholder="Paste the key here"
                value={typedKey}
                onChange={(event) => setTypedKey(event.target.value)}
                onKeyDown={(event) => {
                  if (event.key !== 'Enter' || !typedKey.trim()) return;
                  event.preventDefault();
                  void saveKey();
                }}
              />
              <Button disabled={!isReady} onClick={() => void saveKey()}>
                Save key
              </Button>
              {isReplacing && (
                <Button
                  onClick={() => {
                    setReplacing(false);
                    setTypedKey('');
                  }}
                >
                  Cancel
                </Button>
              )}
            </>
          )}
        </Row>
      )}
      {editableUrl && (
        <Row label="Address">
          <ShortField
            className="input grow"
            label="Address"
            value={saved.baseUrl}
            onCommit={(baseUrl) =>
              act('ai:choose', { kind, provider: id, baseUrl: baseUrl.trim() })
            }
          />
        </Row>
      )}
      <Row label="Model">
        <ModelField
          service={service}
          model={saved.model}
          offered={[...new Set([...(fetched ?? []), ...service.models])]}
          onChoose={(model) => act('ai:choose', { kind, provider: id, model })}
        />
        <Button
          disabled={!canAsk || running !== null}
          title={canAsk ? 'Tries the service’s models with your key' : 'Paste the API key first'}
          onClick={() => void fetchList()}
        >
          {running === 'models' ? 'Testing models…' : 'Fetch list'}
        </Button>
      </Row>
      <PriceRow key={saved.model} service={service} settings={settings} />
      <Row label="">
        <Button
          disabled={!canAsk || running !== null}
          title={canAsk ? 'Sends one short question' : 'Paste the API key first'}
          onClick={() => void test()}
        >
          {running === 'test' ? 'Testing…' : 'Test'}
        </Button>
        <span className={result?.isGood === false ? 'bad' : 'good'} role="status">
          {result?.text}
        </span>
      </Row>
    </div>
  );
}

function Row({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className="row">
      <span className="row-label">{label}</span>
      {children}
    </div>
  );
}

const ANOTHER = 'another';
const FAST_IMAGE_MODEL = /flash-lite|mini|schnell|turbo/i;

interface ModelFieldProps {
  service: AiService;
  model: string;
  offered: string[];
  onChoose: (model: string) => Promise<unknown>;
}

/** The models there are to choose from, and a field for any other that the service offers. */
function ModelField({ service: { kind, protocol }, model, offered, onChoose }: ModelFieldProps) {
  const [isTyping, setTyping] = useState(false);
  if (isTyping || offered.length === 0) {
    return (
      <ShortField
        className="input grow"
        label="Model"
        value={model}
        placeholder={protocol === 'sd-webui' ? 'The model loaded in the web UI' : 'Model name'}
        onCommit={(typed) => onChoose(typed.trim())}
      />
    );
  }
  return (
    <select
      className="select grow"
      aria-label="Model"
      value={model}
      onChange={({ target }) =>
        target.value === ANOTHER ? setTyping(true) : void onChoose(target.value)
      }
    >
      {[...new Set([model, ...offered])].map((name) => (
        <option key={name} value={name}>
          {name}
          {kind === 'image' && FAST_IMAGE_MODEL.test(name) && ' (faster, less detail)'}
        </option>
      ))}
      <option value={ANOTHER}>Another model…</option>
    </select>
  );
}

function PriceRow({ service: { kind, local }, settings }: ChosenServiceProps) {
  const { value, own } = settings.prices[kind];
  /** One of the two prices says nothing without the other. */
  const half = useRef<{ in?: number; out?: number }>({});
  const [shownHalf, showHalf] = useState(half.current);
  const tokens = { ...shownHalf, ...(value && 'in' in value && value) };
  const picture = value && 'picture' in value ? value.picture : null;
  if (local) return <Row label="Price">free (runs on this computer)</Row>;
  const field = (
    label: string,
    now: number | null | undefined,
    set: (price: number) => unknown,
  ) => (
    <ShortField
      className="input"
      label={label}
      placeholder="?"
      value={String(now ?? '')}
      accept={(text) => typedDecimal(text)?.toString() ?? null}
      onCommit={(text) => set(Number(text))}
    />
  );
  // From the newest: who types both prices in one go keeps both.
  const setTokens = (typed: { in?: number; out?: number }) =>
    edit('price of texts', async ({ query }) => {
      const newest = await query('ai:settings');
      if (!newest) return undefined;
      const stored = newest.prices.text.value;
      half.current = { ...half.current, ...(stored && 'in' in stored && stored), ...typed };
      const { in: sent, out: received } = half.current;
      showHalf(half.current);
      if (sent === undefined || received === undefined) return true; // the other one comes next
      return act('ai:setPrice', { kind: 'text', price: { in: sent, out: received } });
    });
  return (
    <Row label="Price">
      US$
      {kind === 'text' ? (
        <>
          {field('Price in', tokens.in, (price) => setTokens({ in: price }))}
          sent,
          {field('Price out', tokens.out, (price) => setTokens({ out: price }))}
          received, per million tokens
        </>
      ) : (
        <>
          {field('Price per picture', picture, (price) =>
            act('ai:setPrice', { kind: 'image', price: { picture: price } }),
          )}
          per picture
        </>
      )}
      {own && (
        <Button
          title="Reset to the list price (or none, if the model isn’t listed)"
          onClick={() => {
            half.current = {};
            showHalf({});
            void act('ai:setPrice', { kind, price: null });
          }}
        >
          Reset
        </Button>
      )}
      <span className="hint" title={priceHint(own, value !== null)}>
        {own ? 'your own' : value ? 'list price' : 'not known'}
      </span>
    </Row>
  );
}

function priceHint(isOwn: boolean, isKnown: boolean): string {
  if (isOwn) return 'Your own price.';
  return isKnown
    ? `List price (checked ${PRICES_CHECKED}); change it if your service charges differently.`
    : 'This model’s price isn’t known: type it from the service’s price page to see estimates in money.';
}
