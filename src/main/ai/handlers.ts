import type { Core } from '@main/shell/core';
import type { HandlersFor } from '@main/shell/handlers';
import type { AiChoice, aiRequests } from '@shared/ai/requests';
import { AI_PROVIDERS } from '@shared/ai/services';
import {
  aiChoice,
  choiceFor,
  choose,
  isOffered,
  isReady,
  knownService,
  modelPrice,
  priceOf,
  setPrice,
} from './choices';
import { checkConnection, workingModels } from './models';
import { resolve } from './service';

export const aiHandlers: HandlersFor<typeof aiRequests> = {
  'ai:settings': async (_, { core: { profile, keys } }) => {
    const services = AI_PROVIDERS.filter(isOffered);
    const [encryption, ...hasKey] = await Promise.all([
      keys.canSave(),
      ...services.map(({ id, needsKey }) => needsKey && keys.has(id)),
    ]);
    return {
      encryption,
      text: aiChoice(profile, 'text'),
      image: aiChoice(profile, 'image'),
      providers: services.map(({ id }, at) => {
        const choice = choiceFor(profile, id);
        const { model, baseUrl } = choice;
        return { id, hasKey: hasKey[at]!, model, baseUrl, price: modelPrice(profile, choice) };
      }),
      prices: { text: priceOf(profile, 'text'), image: priceOf(profile, 'image') },
      rates: profile.ai.rates,
    };
  },
  'ai:asked': async ({ kind }, { core }) => {
    if (!(await isReady(core, kind))) return null;
    const { provider, model } = aiChoice(core.profile, kind);
    return {
      service: provider!,
      name: knownService(provider!).name,
      model,
      price: priceOf(core.profile, kind),
      rates: core.profile.ai.rates,
    };
  },
  'ai:choose': (choice, { core }) => choose(core.profile, choice),
  'ai:setPrice': ({ kind, price }, { core }) => setPrice(core.profile, kind, price),
  'ai:setRates': (rates, { core }) =>
    core.profile.changeAi((before) => ({ rates: { ...before.rates, ...rates } })),
  'ai:setKey': ({ provider, key }, { core }) => core.keys.set(knownService(provider).id, key),
  'ai:removeKey': ({ provider }, { core }) => core.keys.remove(knownService(provider).id),
  'ai:models': async ({ provider, baseUrl }, { core }) =>
    workingModels(await ready(core, choiceFor(core.profile, provider, { baseUrl, model: 'list' }))),
  'ai:test': async ({ provider, ...typed }, { core }) =>
    checkConnection(await ready(core, choiceFor(core.profile, provider, typed))),
};

const ready = async ({ keys }: Core, choice: AiChoice) =>
  resolve(choice, await keys.get(choice.provider!));
