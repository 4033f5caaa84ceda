import { askAi } from '@main/ai/askAi';
import type { HandlersFor } from '@main/shell/handlers';
import { recapKey, type sessionsAiRequests } from '@shared/sessions/aiRequests';
import { askTitle } from '@shared/sessions/askPresets';
import { recapSources } from '../review/recapSources';
import { ASK_SYSTEM, askPrompt } from './askPrompt';
import { RECAP_SYSTEM, recapPrompt } from './recapPrompt';
import { SCENE_SYSTEM, scenePrompt } from './scenePrompt';

export const sessionsAiHandlers: HandlersFor<typeof sessionsAiRequests> = {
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
