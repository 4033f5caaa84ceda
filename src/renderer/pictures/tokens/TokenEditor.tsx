import { Button, IconButton, Segments, Slider, useOnce } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { libraryPlace } from '@renderer/store/libraryPlace';
import { act, say } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { TokenEntry } from '@shared/pictures/tokens';
import {
  TOKEN_BORDERS,
  TOKEN_SIZE_MAX,
  TOKEN_SIZE_MIN,
  TOKEN_WIDTH_MAX,
  TOKEN_WIDTH_MIN,
  type TokenSpec,
} from '@shared/store/tokens';
import { Scan } from 'lucide-react';
import { useEffect, useState } from 'react';
import { ColourChoice } from './ColourChoice';
import { loadPortrait, PORTRAIT_PX, type Portrait } from './paintToken';
import { TokenCanvas } from './TokenCanvas';
import { TokenPreview } from './TokenPreview';
import { setTokenDraft, useTokenDrafts } from './tokenDrafts';
import { BORDER_LABELS, FIRST_TINT } from './tokenWords';

const AS_FITTED = { zoom: 1, dx: 0, dy: 0 };

/** Changes the look of one card's token; nothing is stored before Save. */
export function TokenEditor({ token }: { token: TokenEntry }) {
  const { entityId, name, type, picture, own, unreadable } = token;
  const portrait = usePortrait(picture, unreadable);
  const draft = useTokenDrafts((drafts) => drafts[entityId]);
  const look = { ...token.spec, ...draft };
  const change = (patch: Partial<TokenSpec>) => setTokenDraft(entityId, { ...draft, ...patch });
  const leave = () => {
    setTokenDraft(entityId, undefined);
    libraryPlace.set({ tokenOf: null });
  };
  const store = async (spec: TokenSpec | null, told: string) => {
    if ((await act('token:set', { entityId, spec })) === undefined) return;
    setTokenDraft(entityId, undefined);
    say(told);
  };
  const [save, isSaving] = useOnce(() =>
    store(look, `Saved the token of ${name} (this card only)`),
  );
  const [reset] = useOnce(() => store(null, `${name} has the ${TYPE_LABELS[type]} ring again`));
  const hasRing = look.border !== 'none';
  const isFitted = look.zoom === 1 && look.dx === 0 && look.dy === 0;

  return (
    <aside className="library-about token-editor on-paper" aria-label={`Token of ${name}`}>
      <div className="mint on-table">
        {portrait === 'unreadable' ? (
          <p className="problem">The picture of this card can’t be read.</p>
        ) : portrait ? (
          <TokenPreview portrait={portrait.large} look={look} onChange={change} />
        ) : (
          <p>Loading the picture…</p>
        )}
        {portrait !== 'unreadable' && (
          <>
            <p className="mint-hint">Drag to move, scroll to zoom</p>
            <IconButton
              icon={Scan}
              label="Fit again"
              disabled={isFitted}
              onClick={() => change(AS_FITTED)}
            />
          </>
        )}
      </div>
      <div className="token-fields">
        <h2>{name}</h2>
        <span className="field-label">Border</span>
        <fieldset className="rings" aria-label="Border">
          {TOKEN_BORDERS.map((border) => (
            <label key={border} className="ring">
              <input
                type="radio"
                name="token-border"
                checked={border === look.border}
                onChange={() => change({ border })}
              />
              {portrait && portrait !== 'unreadable' && (
                <RingSample portrait={portrait.small} look={look} border={border} />
              )}
              {BORDER_LABELS[border]}
            </label>
          ))}
        </fieldset>
        <div className="field-pair">
          <Slider
            id="token-width"
            label={`Thickness ${look.width}%`}
            min={TOKEN_WIDTH_MIN}
            max={TOKEN_WIDTH_MAX}
            step={0.5}
            value={look.width}
            disabled={!hasRing}
            onChange={(width) => change({ width })}
          />
          <Slider
            id="token-size"
            label={`Size ${look.size} px`}
            min={TOKEN_SIZE_MIN}
            max={TOKEN_SIZE_MAX}
            step={64}
            value={look.size}
            onChange={(size) => change({ size })}
          />
        </div>
        <Segments
          label="Fit in the circle"
          value={look.fit}
          choices={[
            { value: 'body', label: 'Whole body' },
            { value: 'head', label: 'Head and body' },
          ]}
          onChange={(fit) => change({ ...AS_FITTED, fit })}
        />
        <Slider
          id="token-zoom"
          label={`Zoom ${Math.round(look.zoom * 100)}%`}
          min={0.3}
          max={3}
          step={0.01}
          value={look.zoom}
          onChange={(zoom) => change({ zoom })}
        />
        <div className="field-pair">
          <ColourChoice
            label="Background"
            value={look.bg}
            none="From the picture"
            first={portrait && portrait !== 'unreadable' ? portrait.large.fit.bg : '#d8c8a8'}
            onChange={(bg) => change({ bg })}
          />
          <ColourChoice
            label="Border tint"
            value={look.tint}
            none="None"
            first={FIRST_TINT}
            disabled={!hasRing}
            onChange={(tint) => change({ tint })}
          />
        </div>
      </div>
      <footer>
        {own && (
          <Button
            look="link"
            title={`Reset to the ${TYPE_LABELS[type]} default from Token settings`}
            onClick={() => void reset()}
          >
            Use the {TYPE_LABELS[type]} default
          </Button>
        )}
        <span className="grow" />
        <Button onClick={leave}>Cancel</Button>
        <Button
          look="main"
          title="Saves for this card only"
          disabled={isSaving || !portrait || portrait === 'unreadable'}
          onClick={() => void save()}
        >
          Save token
        </Button>
      </footer>
    </aside>
  );
}

function RingSample({
  portrait,
  look,
  border,
}: {
  portrait: Portrait;
  look: TokenSpec;
  border: TokenSpec['border'];
}) {
  return <TokenCanvas portrait={portrait} look={{ ...look, border }} size={40} />;
}

const SAMPLE_PX = 160;

/** The picture to paint from, and a small copy for the samples; undefined until it is loaded. */
function usePortrait(picture: string, unreadable: boolean) {
  const [portrait, setPortrait] = useState<
    { large: Portrait; small: Portrait } | 'unreadable' | undefined
  >();
  useEffect(() => {
    if (unreadable) return setPortrait('unreadable');
    let isGone = false;
    void (async () => {
      const large = await loadPortrait(assetUrl(picture, PORTRAIT_PX));
      const small = await createImageBitmap(large.picture, {
        resizeWidth: SAMPLE_PX,
        resizeQuality: 'high',
      });
      if (!isGone) setPortrait({ large, small: { ...large, picture: small } });
    })().catch(() => !isGone && setPortrait('unreadable'));
    return () => {
      isGone = true;
    };
  }, [picture, unreadable]);
  return portrait;
}
