import { Button } from '@renderer/kit/buttons/Button';
import { Icon } from '@renderer/kit/icons/Icon';
import { act } from '@renderer/store/useWindow';
import { costOf, FILLED_CARD, shortCost } from '@shared/ai/costs';
import type { AiSettingsView } from '@shared/ai/requests';
import { AI_PROVIDERS, type AiKind, type AiService } from '@shared/ai/services';
import { KeyRound } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useState } from 'react';
import { ChosenService } from './ChosenService';

/** These are seen at once; the others are a press away. */
const SHOWN = new Set(['anthropic', 'openai', 'gemini', 'mistral', 'deepseek', 'xai']);
const COMPARED = 100;

interface ServiceListProps {
  kind: AiKind;
  title: string;
  settings: AiSettingsView;
}

/** Every service with its price, and the chosen one open. */
export function ServiceList({ kind, title, settings }: ServiceListProps) {
  const [showsAll, setShowsAll] = useState(false);
  const chosen = settings[kind].provider;
  // A web site offers fewer than there are.
  const offered = new Set(settings.providers.map(({ id }) => id));
  const ofKind = AI_PROVIDERS.filter((service) => service.kind === kind && offered.has(service.id));
  const online = ofKind.filter(({ local }) => !local);
  const here = ofKind.filter(({ local }) => local);
  const shown = online.filter(
    ({ id }) => showsAll || kind === 'image' || SHOWN.has(id) || id === chosen,
  );
  const row = (service: AiService) => (
    <ServiceRow key={service.id} service={service} settings={settings} />
  );
  return (
    <section>
      <div className="svc-head">
        <h3 className="section">{title}</h3>
        <span>{kind === 'text' ? '100 cards filled cost about' : 'A picture costs about'}</span>
      </div>
      <div className="svcs" role="radiogroup" aria-label={title} onKeyDown={moveChoice}>
        <Choice
          kind={kind}
          id={null}
          name="None: AI off"
          isOn={chosen === null}
          cost="everything else works"
        />
        <p className="svc-group">Online</p>
        {shown.map(row)}
        {shown.length < online.length && (
          <div className="svc-all">
            <Button look="link" onClick={() => setShowsAll(true)}>
              {online.length - shown.length} more
            </Button>
          </div>
        )}
        {here.length > 0 && <p className="svc-group">On this computer</p>}
        {here.map(row)}
      </div>
    </section>
  );
}

function ServiceRow({ service, settings }: { service: AiService; settings: AiSettingsView }) {
  const { kind, id, local = false } = service;
  const { hasKey, price } = settings.providers.find((provider) => provider.id === id)!;
  const isOn = settings[kind].provider === id;
  const dollars =
    kind === 'text' ? multiplied(costOf(price, FILLED_CARD)) : costOf(price, 'picture');
  return (
    <div className={isOn ? 'svc is-on' : 'svc'}>
      <Choice
        kind={kind}
        id={id}
        name={service.name.replace(' (on this computer)', '')}
        isOn={isOn}
        cost={shortCost(dollars, local)}
      >
        {hasKey && (
          <i>
            <Icon icon={KeyRound} size={13} />
            key saved
          </i>
        )}
      </Choice>
      {isOn && <ChosenService key={id} service={service} settings={settings} />}
    </div>
  );
}

const multiplied = (dollars: number | null) => dollars && dollars * COMPARED;

interface ChoiceProps {
  kind: AiKind;
  id: string | null;
  name: string;
  isOn: boolean;
  cost: string;
  children?: ReactNode;
}

function Choice({ kind, id, name, isOn, cost, children }: ChoiceProps) {
  const look = cost === 'free' ? 'cost free' : /^(US|under)/.test(cost) ? 'cost' : 'cost none';
  return (
    // biome-ignore lint/a11y/useSemanticElements: the chosen one opens and holds fields
    <button
      type="button"
      role="radio"
      aria-checked={isOn}
      className="svc-choice"
      tabIndex={isOn ? 0 : -1}
      onClick={() => isOn || act('ai:choose', { kind, provider: id })}
    >
      <span className={isOn ? 'box round on' : 'box round'} />
      <b>{name}</b>
      {children}
      <span className={look}>{cost}</span>
    </button>
  );
}

/** The arrow keys lead through the services, as through any list of which one is chosen. */
function moveChoice(event: KeyboardEvent<HTMLElement>): void {
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  const choices = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="radio"]')];
  const at = choices.indexOf(event.target as HTMLElement);
  if (!step || at < 0) return;
  event.preventDefault();
  choices[(at + step + choices.length) % choices.length]!.focus();
}
