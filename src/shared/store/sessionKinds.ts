import { z } from 'zod';

/** The kinds of lines in a session log. */
export const LogKind = z.enum([
  'note',
  'fight',
  'meeting',
  'quest',
  'rest',
  'travel',
  'session',
  'time',
  'secret',
  'scene',
  'xp',
  'omen',
  'event',
]);
export type LogKind = z.infer<typeof LogKind>;

/** The kinds of lines on a prep sheet. */
export const PrepKind = z.enum(['discovery', 'scene', 'clue', 'npc', 'threat', 'thread', 'bible']);
export type PrepKind = z.infer<typeof PrepKind>;

export const SceneType = z.enum(['social', 'exploration', 'combat', 'other']);
export type SceneType = z.infer<typeof SceneType>;
