import { z } from 'zod';
import { deskKind } from '../deskKind';
import { InspectorWindow } from './InspectorWindow';
import { withCard } from './openCards';

export const kind = deskKind({
  title: 'Inspector',
  size: 'large',
  fields: {
    /** The cards that are open in tabs, in their order. */
    cardIds: z.array(z.string()).default([]),
    /** The one that is shown; empty for the party's place. */
    cardId: z.string().default(''),
    noParty: z.boolean().default(false),
  },
  ofCampaign: ['cardIds', 'cardId'],
  Body: InspectorWindow,
  whenAsked: (open, { cardId }) => (cardId ? withCard(open, String(cardId)) : open),
});
