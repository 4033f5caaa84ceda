import { z } from 'zod';

export const StorylineStatus = z.enum(['inactive', 'autonomous', 'player_active', 'concluded']);
export type StorylineStatus = z.infer<typeof StorylineStatus>;
