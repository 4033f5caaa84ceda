import { SecretId } from '@shared/board/secrets';
import { Id } from '@shared/shell/schemas';
import { type PrepKind, SceneType } from '@shared/store/sessionKinds';
import { z } from 'zod';

/** What a line on a prep sheet is called in History. */
export const PREP_LABELS: Record<PrepKind, string> = {
  discovery: 'secret',
  scene: 'scene',
  clue: 'clue',
  npc: 'NPC',
  threat: 'threat',
  thread: 'loose thread',
  bible: 'world bible line',
};

/** Real minutes after play begins. */
const PlayMinutes = z.int().min(0).max(1440).nullable();

export const PrepItemFields = z
  .object({
    title: z.string().max(300),
    body: z.string().max(10_000),
    sceneType: SceneType.nullable(),
    targetStart: PlayMinutes,
    targetEnd: PlayMinutes,
    entityId: Id.nullable(),
    locationId: Id.nullable(),
    discoveryId: Id.nullable(),
    relationshipId: Id.nullable(),
    secretId: SecretId.nullable(),
    description: z.string().max(10_000),
    role: z.string().max(300),
    stats: z.string().max(1_000),
    tactics: z.string().max(2_000),
  })
  .partial();
export type PrepItemFields = z.infer<typeof PrepItemFields>;
