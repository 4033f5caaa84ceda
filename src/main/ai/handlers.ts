import { recapSources } from '@main/sessions/review/recapSources';
import type { Core } from '@main/shell/core';
import type { HandlersFor } from '@main/shell/handlers';
import { askTitle } from '@shared/ai/askPresets';
import { type AiChoice, type aiRequests, recapKey } from '@shared/ai/requests';
import { AI_PROVIDERS } from '@shared/ai/services';
import { askAi } from './askAi';
import { ASK_SYSTEM, askPrompt } from './askPrompt';
import {
  aiChoice,
  choiceFor,
  choose,
  isReady,
  knownService,
  modelPrice,
  priceOf,
  setPrice,
} from './choices';
import { checkConnection, workingModels } from './models';
import { RECAP_SYSTEM, recapPrompt } from './recapPrompt';
import { SCENE_SYSTEM, scenePrompt } from './scenePrompt';
import { resolve } from './service';

export const aiHandlers: HandlersFor<typeof aiRequests> = {
  'ai:settings': async (_, { core: { profile, keys } }) => {
    const [encryption, ...hasKey] = await Promise.all([
      keys.canSave(),
      ...AI_PROVIDERS.map(({ id, needsKey }) => needsKey && keys.has(id)),
    ]);
    return {
      encryption,
      text: aiChoice(profile, 'text'),
      image: aiChoice(profile, 'image'),
      providers: AI_PROVIDERS.map(({ id }, at) => {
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

  'ai:sceneText': ({ ask }, asked) =>
    askAi(asked, { kind: 'ai:sceneText', title: 'Describing the scene' }, async (generate) => {
      const prompt = scenePrompt(asked.campaign.sceneContext(), ask);
      return { text: await generate({ system: SCENE_SYSTEM, prompt, maxTokens: 600 }) };
    }),
  'ai:ask': ({ preset, ask }, asked) => {
    const what = askTitle(preset, ask);
    return askAi(asked, { kind: 'ai:ask', title: what || 'A question' }, async (generate) => {
      const prompt = askPrompt(asked.campaign, preset, ask);
      return { what, text: await generate({ system: ASK_SYSTEM, prompt, maxTokens: 700 }) };
    });
  },
  'ai:recap': ({ sessionId, playerSafe }, asked) => {
    const sources = recapSources(asked.campaign, sessionId, playerSafe);
    const title = `Writing the recap of session ${sources.number}`;
    const key = recapKey(sessionId, playerSafe);
    return askAi(asked, { kind: 'ai:recap', key, title }, async (generate) => ({
      text: await generate({
        system: RECAP_SYSTEM,
        prompt: recapPrompt(sources),
        maxTokens: 2000,
      }),
    }));
  },
};

const ready = async ({ keys }: Core, choice: AiChoice) =>
  resolve(choice, await keys.get(choice.provider!));
