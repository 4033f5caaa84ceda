import { PlainText, question, Wish } from '@shared/ai/question';
import { Id } from '@shared/basics/schemas';
import { z } from 'zod';
import { ASK_PRESETS, type AskPreset } from './askPresets';

export const sessionsAiRequests = {
  /** A text to read aloud, for the moment that the party is in. */
  'ai:sceneText': question(z.object({ ask: Wish }), {
    answer: PlainText,
    size: { sent: 900, received: 250 },
  }),
  /** A question about that moment; `what` is how it is called wherever its answer is kept. */
  'ai:ask': question(
    z.object({ preset: z.enum(Object.keys(ASK_PRESETS) as AskPreset[]).nullable(), ask: Wish }),
    { answer: PlainText.extend({ what: z.string() }), size: { sent: 1300, received: 350 } },
  ),
  'ai:recap': question(z.object({ sessionId: Id, playerSafe: z.boolean() }), {
    answer: PlainText,
    size: { sent: 5000, received: 700 },
  }),
};

const FOR_PLAYERS = ' for the players';

/** The two recaps of an evening are questions of their own. */
export const recapKey = (sessionId: string, playerSafe: boolean): string =>
  sessionId + (playerSafe ? FOR_PLAYERS : '');

export const sessionOfRecap = (key: string): string => key.replace(FOR_PLAYERS, '');
