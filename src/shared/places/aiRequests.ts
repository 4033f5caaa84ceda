import { question, Wish } from '@shared/ai/question';
import type { RequestTable } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import { z } from 'zod';
import { BuildingDraft } from './buildingDraft';

/** What an AI service writes for a place. The card stays as it is until something is kept. */
export const placesAiRequests = {
  'ai:building': question(z.object({ buildingId: Id, ask: Wish }), {
    answer: BuildingDraft,
    size: { sent: 2500, received: 3500 },
  }),
} satisfies RequestTable;
