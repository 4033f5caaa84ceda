import { AiError } from '@main/ai/aiError';
import { monsterFinder } from '@main/ai/monsterFinder';
import { extractJson, isReply, type Reply, repliesIn, textOf, wholeOf } from '@main/ai/readJson';
import { parseStatBlock } from '@main/ai/readStatBlock';
import type { BuiltCreature, WriteUp } from '@shared/combat/aiRequests';
import {
  CHECK_SKILLS,
  type EncounterStory,
  newRowId,
  type StoryCheck,
} from '@shared/combat/encounterStory';

const MOST_CREATURES = 12;
const MOST_NPCS = 12;
const MOST_ITEMS = 60;
const MOST_SIDE_BY_SIDE = 20;
const DEEPEST = 5;
const CHECKS = 3;
const MOST_TIERS = 8;
const CREATURE_COUNT = { min: 1, max: 30, otherwise: 1 };

interface Monster {
  key: string;
  name: string;
  cr: string;
}

/** A creature of the rules, as often as it is there. */
export interface ReadMonster extends Monster {
  count: number;
  notes: string;
}

/** What the names and numbers in an answer can stand for. */
export interface Known {
  monsters: readonly Monster[];
  npcCards: readonly { id: string; name: string }[];
  /** In the order in which the question numbered them. */
  secretIds: readonly string[];
}

export function parseDraft(
  reply: string,
  { monsters, npcCards, secretIds }: Known,
): WriteUp & { tactics: string; creatures: ReadMonster[] } {
  const said = extractJson(reply);
  const name = textOf(said.name, 200);
  const creatures = monstersIn(said.creatures, monsters);
  const npcs = npcsIn(said.npcs, npcCards);
  const items = itemsIn(said.items);
  if (!name && creatures.length + npcs.length + items.length === 0) {
    throw new AiError(
      'broken',
      'The AI answer had no encounter in it. Try again, or a different model.',
    );
  }
  const checks = checksIn(said.checks);
  return {
    name,
    scene: textOf(said.scene, 5000),
    tactics: textOf(said.tactics, 3000),
    creatures,
    story: { npcs, items, checks, rewards: rewardsIn(said.rewards, secretIds) },
  };
}

export function parseBuild(
  reply: string,
  monsters: readonly Monster[],
): { creatures: BuiltCreature[]; tactics: string } {
  const said = extractJson(reply);
  const find = monsterFinder(monsters);
  const creatures = repliesIn(said.creatures, MOST_CREATURES).flatMap((one): BuiltCreature[] => {
    const common = { count: wholeOf(one.count, CREATURE_COUNT), notes: textOf(one.notes, 1000) };
    if (typeof one.srd === 'string') {
      const found = find(one.srd);
      return found ? [{ srdKey: found.key, name: found.name, cr: found.cr, ...common }] : [];
    }
    const name = isReply(one.new) && textOf(one.new.name, 200);
    if (!name) return [];
    const made = parseStatBlock(one.new as Reply);
    return [{ name, cr: made.statblock.cr, ...made, ...common }];
  });
  if (creatures.length === 0) {
    throw new AiError(
      'broken',
      'The AI answer had no creatures in it. Try again, or a different model.',
    );
  }
  return { creatures, tactics: textOf(said.tactics, 3000) };
}

/** The results of one check. */
export function parseCheck(reply: string): Pick<StoryCheck, 'tiers'> {
  const tiers = tiersIn(extractJson(reply).tiers).filter(({ text }) => text);
  if (tiers.length === 0)
    throw new AiError('broken', 'The AI sent no results for this check. Try again.');
  return { tiers };
}

/** One that is named twice, such as for two places, is one group. */
function monstersIn(list: unknown, monsters: readonly Monster[]): ReadMonster[] {
  const find = monsterFinder(monsters);
  const groups = new Map<string, ReadMonster>();
  for (const said of repliesIn(list, MOST_CREATURES)) {
    const found = find(textOf(said.srd, 200));
    if (!found) continue;
    const { key, name, cr } = found;
    const before = groups.get(key);
    const count = wholeOf(said.count, CREATURE_COUNT) + (before?.count ?? 0);
    const notes = [before?.notes, textOf(said.notes, 1000)].filter(Boolean).join('; ');
    const most = CREATURE_COUNT.max;
    groups.set(key, { key, name, cr, count: Math.min(most, count), notes: notes.slice(0, 1000) });
  }
  return [...groups.values()];
}

function npcsIn(list: unknown, cards: Known['npcCards']): EncounterStory['npcs'] {
  return repliesIn(list, MOST_NPCS).flatMap((npc) => {
    const name = textOf(npc.name, 200);
    if (!name) return [];
    const card = cards.find((card) => card.name.toLowerCase() === name.toLowerCase());
    return [{ id: newRowId(), name, entityId: card?.id ?? null, notes: textOf(npc.notes, 2000) }];
  });
}

/** Each item before what lies in it. */
function itemsIn(list: unknown): EncounterStory['items'] {
  const items: EncounterStory['items'] = [];
  const take = (list: unknown, parentId: string | null, depth: number) => {
    for (const item of repliesIn(list, MOST_SIDE_BY_SIDE)) {
      const name = textOf(item.name, 200);
      if (!name || items.length >= MOST_ITEMS) continue;
      const id = newRowId();
      const count = wholeOf(item.count, { min: 1, max: 100_000, otherwise: 1 });
      items.push({ id, name, count, notes: textOf(item.notes, 2000), parentId, entityId: null });
      if (depth < DEEPEST) take(item.inside, id, depth + 1);
    }
  };
  take(list, null, 1);
  return items;
}

/** Always three, each of another skill. */
function checksIn(list: unknown): StoryCheck[] {
  const usual = ['Perception', 'Investigation', 'Insight'].map((skill) => ({
    skill,
    tiers: ['10', '15'].map((dc) => ({ dc, text: '' })),
  }));
  const said = repliesIn(list).map(({ skill, tiers }) => ({
    skill: skillNamed(textOf(skill, 60)),
    tiers: tiersIn(tiers),
  }));
  const bySkill = new Map<string, Omit<StoryCheck, 'id'>>();
  for (const check of [...said, ...usual]) {
    if (!bySkill.has(check.skill)) bySkill.set(check.skill, check);
  }
  return [...bySkill.values()].slice(0, CHECKS).map((check) => ({ id: newRowId(), ...check }));
}

/** "Arcana" → "Arcana (magic)"; a skill that the list doesn't have stays as it is. */
function skillNamed(said: string): string {
  const [word = ''] = /[a-z]+/.exec(said.toLowerCase()) ?? [];
  return CHECK_SKILLS.find((skill) => skill.toLowerCase().startsWith(word)) ?? said;
}

const tiersIn = (list: unknown): StoryCheck['tiers'] =>
  repliesIn(list, MOST_TIERS).map(({ dc, text }) => ({
    dc: textOf(dc, 10),
    text: textOf(text, 2000),
  }));

function rewardsIn(value: unknown, ids: readonly string[]): EncounterStory['rewards'] {
  const { gold, items, secrets } = isReply(value) ? value : ({} as Reply);
  const numbers = Array.isArray(secrets) ? secrets : [];
  const secretIds = numbers.flatMap((number) => ids[Number(number) - 1] ?? []);
  return {
    gold: textOf(gold, 500),
    items: textOf(items, 2000),
    secretIds: [...new Set(secretIds)].slice(0, 20),
  };
}
