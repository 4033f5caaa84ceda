import type { AiAnswer } from '@shared/ai/answer';
import { Wish } from '@shared/ai/requests';
import { request } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import type { Started } from '@shared/jobs/job';
import { z } from 'zod';
import { ASK_PRESETS, type AskPreset } from './askPresets';

export const sessionsAiRequests = {
  /** A text to read aloud, for the moment that the party is in. */
  'ai:sceneText': request(z.object({ ask: Wish })).answers<Started<AiAnswer>>(),
  /** A question about that moment; `what` is how it is called wherever its answer is kept. */
  'ai:ask': request(
    z.object({ preset: z.enum(Object.keys(ASK_PRESETS) as AskPreset[]).nullable(), ask: Wish }),
  ).answers<Started<AiAnswer<{ what: string; text: string }>>>(),
  'ai:recap': request(z.object({ sessionId: Id, playerSafe: z.boolean() })).answers<
    Started<AiAnswer>
  >(),
};

const FOR_PLAYERS = ' for the players';

/** The two recaps of an evening are questions of their own. */
export const recapKey = (sessionId: string, playerSafe: boolean): string =>
  sessionId + (playerSafe ? FOR_PLAYERS : '');

export const sessionOfRecap = (key: string): string => key.replace(FOR_PLAYERS, '');
