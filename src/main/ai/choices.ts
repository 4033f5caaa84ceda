import { accountFolder } from '@main/basics/website';
import type { Core } from '@main/shell/core';
import type { ProfileStore } from '@main/shell/profile';
import { listPrice, type ModelPrice } from '@shared/ai/prices';
import type { AiChoice, AiPriceView } from '@shared/ai/requests';
import { type AiKind, type AiService, providerById } from '@shared/ai/services';
import { type ResolvedService, resolve, standInKey } from './service';

/** Fails where the service can't be asked, or not at the address that was typed for it. */
export function knownService(id: string, typedUrl?: string): AiService {
  const service = providerById(id);
  if (!service) throw new Error(`Unknown AI service ${id}`);
  if (!isOffered(service) || (accountFolder() && typedUrl && typedUrl !== service.baseUrl)) {
    throw new Error(`On a website ${service.name} can’t be asked at an address of your own`);
  }
  return service;
}

/**
 * A web site would ask, and show, whatever its own network has at an address. So its accounts choose among
 * the services whose addresses are fixed.
 */
export const isOffered = ({ editableUrl }: AiService): boolean => !(editableUrl && accountFolder());

/** What the game master chose for this service, or is about to choose. */
export function choiceFor(
  profile: ProfileStore,
  id: string,
  typed: { model?: string; baseUrl?: string } = {},
): AiChoice {
  const service = knownService(id, typed.baseUrl);
  const saved = profile.ai.ai.providers[id] ?? {};
  return {
    provider: id,
    model: typed.model ?? (saved.model || service.defaultModel),
    baseUrl: (service.editableUrl && (typed.baseUrl || saved.baseUrl)) || service.baseUrl,
  };
}

export function aiChoice(profile: ProfileStore, kind: AiKind): AiChoice {
  const service = providerById(profile.ai.ai[kind]);
  return service && isOffered(service)
    ? choiceFor(profile, service.id)
    : { provider: null, model: '', baseUrl: '' };
}

const priceKey = ({ provider, model }: AiChoice) => `${provider}|${model}`;

/** What a service's model costs: the game master's own price, else the one of the list. */
export function modelPrice(profile: ProfileStore, choice: AiChoice): ModelPrice | null {
  const service = providerById(choice.provider);
  if (!service) return null;
  return profile.ai.prices[priceKey(choice)] ?? listPrice(service.kind, choice.model);
}

export function priceOf(profile: ProfileStore, kind: AiKind): AiPriceView {
  const choice = aiChoice(profile, kind);
  return {
    value: modelPrice(profile, choice),
    own: profile.ai.prices[priceKey(choice)] !== undefined,
    local: providerById(choice.provider)?.local === true,
  };
}

export async function choose(
  profile: ProfileStore,
  {
    kind,
    provider,
    ...typed
  }: { kind: AiKind; provider: string | null; model?: string; baseUrl?: string },
): Promise<void> {
  if (provider !== null) {
    const { kind: ownKind, name } = knownService(provider, typed.baseUrl);
    if (ownKind !== kind) {
      throw new Error(`${name} cannot be used for ${kind === 'text' ? 'writing' : 'pictures'}`);
    }
  }
  await profile.changeAi((before) => {
    const { providers } = before.ai;
    const prefs = provider && { [provider]: { ...providers[provider], ...typed } };
    return { ai: { ...before.ai, [kind]: provider, providers: { ...providers, ...prefs } } };
  });
}

export async function setPrice(
  profile: ProfileStore,
  kind: AiKind,
  price: ModelPrice | null,
): Promise<void> {
  const choice = aiChoice(profile, kind);
  if (!choice.provider) throw new Error('Choose a service first.');
  await profile.changeAi(({ prices }) => {
    const { [priceKey(choice)]: _, ...others } = prices;
    return { prices: price ? { ...others, [priceKey(choice)]: price } : others };
  });
}

/** Whether that service could be asked, without a look at its key. */
export async function isReady({ profile, keys }: Pick<Core, 'profile' | 'keys'>, kind: AiKind) {
  const choice = aiChoice(profile, kind);
  const service = providerById(choice.provider);
  if (!service || (service.needsKey && !standInKey() && !(await keys.has(service.id))))
    return false;
  return choice.model.trim() !== '' || service.protocol === 'sd-webui';
}

/** The service that writes or draws now, with its key. Fails with what is missing. */
export async function chosenService(
  { profile, keys }: Pick<Core, 'profile' | 'keys'>,
  kind: AiKind,
): Promise<ResolvedService> {
  const choice = aiChoice(profile, kind);
  const needsKey = providerById(choice.provider)?.needsKey;
  return resolve(choice, needsKey ? (standInKey() ?? (await keys.get(choice.provider!))) : null);
}

/** "Anthropic Claude · claude-sonnet-5-5", beside what a service wrote. */
export const sourceLine = ({ info, model }: ResolvedService): string =>
  `${info.name} · ${model || 'default model'}`;
