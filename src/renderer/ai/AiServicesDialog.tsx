import { Button } from '@renderer/kit/buttons/Button';
import { ShortField } from '@renderer/kit/fields/ShortField';
import { Dialog, DialogFoot } from '@renderer/kit/layers/Dialog';
import { IS_WEB } from '@renderer/store/site';
import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import type { AiSettingsView } from '@shared/ai/requests';
import { type AiKind, providerById } from '@shared/ai/services';
import { typedDecimal } from '@shared/basics/numbers';
import { closeAiServices, useAiServices } from './openAiServices';
import { ServiceList } from './ServiceList';

/** Who writes and who draws. Every kind of window mounts it once. */
export function AiServicesDialog() {
  const part = useAiServices((s) => s.part);
  return (
    <Dialog title="AI services" kind="ai-services" open={part !== null} onClose={closeAiServices}>
      <Services part={part ?? 'text'} />
    </Dialog>
  );
}

const TITLES: Record<AiKind, string> = { text: 'Writing', image: 'Pictures and maps' };

const KINDS: readonly AiKind[] = ['text', 'image'];

function Services({ part }: { part: AiKind }) {
  const settings = useAnswer('ai:settings');
  if (!settings) return <p className="hint">Loading…</p>;
  return (
    <>
      <p className="say">
        Choose who writes, and who draws. Nothing is sent before you ask for it, and nothing they
        make counts until you keep it.
      </p>
      {!settings.encryption && (
        <p className="problem" role="status">
          {IS_WEB
            ? 'This website cannot encrypt keys, so these services cannot be used.'
            : 'This computer cannot encrypt keys, so online services cannot be used. Services on this computer still work.'}
        </p>
      )}
      {KINDS.map((kind) =>
        kind === part ? (
          <ServiceList key={kind} kind={kind} title={TITLES[kind]} settings={settings} />
        ) : (
          <OtherKind key={kind} kind={kind} settings={settings} />
        ),
      )}
      <DialogFoot left={!IS_WEB && <Rates settings={settings} />}>
        <Button look="main" onClick={closeAiServices}>
          Done
        </Button>
      </DialogFoot>
    </>
  );
}

/** The kind that isn't being chosen now takes one line. */
function OtherKind({ kind, settings }: { kind: AiKind; settings: AiSettingsView }) {
  return (
    <button
      type="button"
      className="kind-fold"
      aria-expanded={false}
      onClick={() => useAiServices.setState({ part: kind })}
    >
      <span className="section">{TITLES[kind]}</span>
      <span>{providerById(settings[kind].provider)?.name ?? 'None: AI off'}</span>▸
    </button>
  );
}

function Rates({ settings: { rates } }: { settings: AiSettingsView }) {
  const set = (changed: Partial<typeof rates>) => act('ai:setRates', changed);
  return (
    <span className="rates" title="Used to show estimates in Canadian dollars and euros too.">
      1 US$ = C$
      <ShortField
        className="input"
        label="Canadian dollars per US dollar"
        value={String(rates.cad)}
        accept={positive}
        onCommit={(cad) => set({ cad: Number(cad) })}
      />
      · €
      <ShortField
        className="input"
        label="Euros per US dollar"
        value={String(rates.eur)}
        accept={positive}
        onCommit={(eur) => set({ eur: Number(eur) })}
      />
    </span>
  );
}

/** A typed rate as it is stored. */
function positive(text: string): string | null {
  const rate = typedDecimal(text);
  return rate ? String(rate) : null;
}
