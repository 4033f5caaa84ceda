import { readMended } from '@shared/basics/readMended';
import { z } from 'zod';

/** The skills that a check can ask for, those found most often first. */
export const CHECK_SKILLS = [
  'Perception',
  'Investigation',
  'Insight',
  'Survival',
  'Nature',
  'Arcana (magic)',
  'History',
  'Religion',
  'Medicine',
  'Athletics',
  'Acrobatics',
  'Animal Handling',
  'Stealth',
  'Sleight of Hand',
  'Deception',
  'Intimidation',
  'Performance',
  'Persuasion',
] as const;

const RowId = z.string().min(1).max(64);
const text = (most: number) => z.string().max(most);
const CardId = z.string().max(64).nullable();

const StoryNpc = z.object({
  id: RowId,
  name: text(200),
  /** The card made from the line, or chosen for it. */
  entityId: CardId,
  notes: text(2000),
});
export type StoryNpc = z.infer<typeof StoryNpc>;

const StoryItem = z.object({
  id: RowId,
  name: text(200),
  count: z.int().min(1).max(100_000),
  notes: text(2000),
  /** The item it lies in. */
  parentId: RowId.nullable(),
  entityId: CardId,
});
export type StoryItem = z.infer<typeof StoryItem>;

export const StoryCheck = z.object({
  id: RowId,
  skill: text(60),
  /** What a roll finds that reaches so much: "15", "20+". */
  tiers: z.array(z.object({ dc: text(10), text: text(2000) })).max(12),
});
export type StoryCheck = z.infer<typeof StoryCheck>;

/** Who is there besides the fighters, what lies about, what can be found out, and what is won. */
export const EncounterStory = z.object({
  npcs: z.array(StoryNpc).max(40, 'at most 40 NPCs'),
  items: z.array(StoryItem).max(200, 'at most 200 items'),
  checks: z.array(StoryCheck).max(12, 'at most 12 checks'),
  rewards: z.object({
    gold: text(500),
    items: text(2000),
    /** What of the campaign's secrets and clues can come out. */
    secretIds: z.array(z.string().max(64)).max(20, 'at most 20 secrets'),
  }),
});
export type EncounterStory = z.infer<typeof EncounterStory>;

const ID_LETTERS = '0123456789abcdefghijklmnopqrstuvwxyz';

export function newRowId(): string {
  const letter = () => ID_LETTERS[Math.floor(Math.random() * ID_LETTERS.length)];
  return Array.from({ length: 8 }, letter).join('');
}

function emptyStory(): EncounterStory {
  const tiers = ['5', '10', '15', '20+'].map((dc) => ({ dc, text: '' }));
  return {
    npcs: [],
    items: [],
    // Always the same id: until it is first stored, the story is made anew at every reading, and a
    // field that belongs to another check each time would lose what is being typed.
    checks: [{ id: 'firstone', skill: 'Perception', tiers }],
    rewards: { gold: '', items: '', secretIds: [] },
  };
}

/** What a row can be without. */
const PARTS = { name: '', notes: '', text: '', dc: '', count: 1, entityId: null, parentId: null };

/** The stored story; a new one where there is none. What doesn't read in it costs only itself. */
export const readStory = (value: unknown): EncounterStory =>
  readMended(EncounterStory, value, emptyStory(), PARTS);

/** Things are shown this deep in one another. */
const DEEPEST = 6;

/** The items, each followed by what lies in it. Every item is in the list once. */
export function itemTree<Item extends Pick<StoryItem, 'id' | 'parentId'>>(
  items: readonly Item[],
): { item: Item; depth: number }[] {
  const listed = new Set<Item>();
  const tree: { item: Item; depth: number }[] = [];
  const list = (parentId: string | null, depth: number) => {
    for (const item of items) {
      if (item.parentId !== parentId || listed.has(item)) continue;
      listed.add(item);
      tree.push({ item, depth });
      if (depth < DEEPEST) list(item.id, depth + 1);
    }
  };
  list(null, 0);
  // What lies too deep, in nothing that is there, or in itself.
  const others = items.filter((item) => !listed.has(item));
  return [...tree, ...others.map((item) => ({ item, depth: 0 }))];
}

/** The ids of an item and of everything that lies in it. */
export function itemDescendants(
  items: readonly Pick<StoryItem, 'id' | 'parentId'>[],
  id: string,
): Set<string> {
  const found = new Set([id]);
  // A set that grows while it is walked is walked to its new end.
  for (const parent of found) {
    for (const item of items) if (item.parentId === parent) found.add(item.id);
  }
  return found;
}
