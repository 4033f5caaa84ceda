import { upperFirst } from '@shared/basics/upperFirst';
import { withCommas } from '@shared/basics/withCommas';
import { findTable } from './findTable';
import type { RollTable } from './rollTable';

/** A uniform number from 0, included, to 1, excluded. */
export type Random = () => number;

/** The result of a roll: it remembers which part came from where, so that one can be rolled again. */
export type RollNode = TableNode | DiceNode | PickNode;
export interface TableNode {
  /** "trait" for a trait's entry. */
  id: string;
  /** Which entry it was, from 0. */
  idx: number;
  /** What the die showed. */
  num: number;
  /** Plain texts, and what was rolled between them. */
  segs: (string | RollNode)[];
  /** Only on the table that was rolled itself. */
  traits?: { key: string; node: TableNode }[];
}
export interface DiceNode {
  /** As written: "2d8*10" */
  dice: string;
  segs: [string];
}
export interface PickNode {
  /** As written: "battleaxe|greataxe" */
  pick: string;
  segs: [string];
}

/** So many tables are rolled beneath the first. One that names itself ends there. */
const MAX_DEPTH = 6;
/** A result that has grown to this many rolled parts keeps further placeholders as they are written. */
const MAX_PARTS = 5_000;
/** Larger throws stay text. */
const MAX_DICE = 10_000;

const DICE = /^(\d+)d(\d+)(?:\*(\d+))?$/;

interface Rolling {
  own: readonly RollTable[];
  random: Random;
  /** Parts that may still be rolled. */
  left: number;
}

export function rollTable(
  table: RollTable,
  own: readonly RollTable[] = [],
  random: Random = Math.random,
  depth = 0,
): TableNode {
  return rollOn(table, { own, random, left: MAX_PARTS }, depth);
}

function rollOn(
  table: RollTable,
  rolling: Rolling,
  depth: number,
  beside: TableNode['segs'] = [],
): TableNode {
  const { idx, num } = drawEntry(table, rolling.random, drawnFrom(table, beside));
  const segs = rollEntry(table.entries[idx] ?? '', rolling, depth);
  const node: TableNode = { id: table.id, idx, num, segs };
  if (depth > 0 || !table.traits) return node;
  const traits = drawTraits(table.traits, rolling.random).map(([key, , entry]) => ({
    key,
    node: rollOn({ id: 'trait', name: '', group: '', entries: [entry] }, rolling, 1),
  }));
  return { ...node, traits };
}

/** What was drawn leaves the die, so a shop doesn't offer the same thing twice, until nothing is left. */
function drawEntry({ entries, ranged, die }: RollTable, random: Random, drawn: readonly number[]) {
  const facesOf = (at: number) => (die ? ranged?.[at] : undefined) ?? [at + 1, at + 1];
  const gone = drawn.length < entries.length ? drawn.map(facesOf) : [];
  gone.sort(([a], [b]) => a - b);
  const sides = ranged && die ? die : entries.length;
  const left = gone.reduce((sum, [from, to]) => sum - (to - from + 1), sides);
  let num = 1 + Math.floor(random() * left);
  for (const [from, to] of gone) if (num >= from) num += to - from + 1;
  const idx = ranged && die ? ranged.findIndex(([from, to]) => from <= num && num <= to) : num - 1;
  return { idx: Math.max(0, idx), num };
}

/** Which entries of a table stand among these parts, each once. */
function drawnFrom(table: RollTable, segs: TableNode['segs']): number[] {
  const drawn = segs.flatMap((seg) =>
    typeof seg !== 'string' && 'idx' in seg && seg.id === table.id ? [seg.idx] : [],
  );
  return [...new Set(drawn)];
}

function rollEntry(entry: string, rolling: Rolling, depth: number): TableNode['segs'] {
  const segs: TableNode['segs'] = [];
  // Texts stand at even places, what stood in braces at odd ones.
  for (const [at, part] of entry.split(/\{([^{}]+)\}/).entries()) {
    segs.push(at % 2 === 0 ? part : (rollPlaceholder(part, rolling, depth, segs) ?? `{${part}}`));
  }
  return segs;
}

/** Nothing for a placeholder that says nothing to the program. */
function rollPlaceholder(
  content: string,
  rolling: Rolling,
  depth: number,
  beside: TableNode['segs'],
): RollNode | undefined {
  if (rolling.left <= 0) return undefined;
  rolling.left--;
  const dice = DICE.exec(content);
  if (dice) return Number(dice[1]) <= MAX_DICE ? rollDice(content, rolling.random) : undefined;
  if (content.includes('|')) return rollPick(content, rolling.random);
  const table = depth < MAX_DEPTH ? findTable(content, rolling.own) : undefined;
  return table && rollOn(table, rolling, depth + 1, beside);
}

/** "2d8*100" gives "1,600", as people write it. */
function rollDice(dice: string, random: Random = Math.random): DiceNode {
  const [, count, sides, times = 1] = DICE.exec(dice)!;
  let total = 0;
  for (let die = 0; die < Number(count); die++) total += 1 + Math.floor(random() * Number(sides));
  return { dice, segs: [withCommas(total * Number(times))] };
}

function rollPick(pick: string, random: Random = Math.random): PickNode {
  const options = pick.split('|');
  return { pick, segs: [options[Math.floor(random() * options.length)]!] };
}

/** Each by the toss of a coin, but two at least, in the table's order. */
function drawTraits<T>(traits: readonly T[], random: Random): T[] {
  const kept = new Set(traits.filter(() => random() < 0.5));
  while (kept.size < Math.min(2, traits.length)) {
    kept.add(traits[Math.floor(random() * traits.length)]!);
  }
  return traits.filter((trait) => kept.has(trait));
}

export function rollTrait(
  entry: string,
  own: readonly RollTable[] = [],
  random: Random = Math.random,
): TableNode {
  return rollTable({ id: 'trait', name: '', group: '', entries: [entry] }, own, random, 1);
}

/**
 * Rolls one part of a result again, and gives neither what was there nor what stands beside it.
 * A part whose table is gone stays as it is.
 */
export function rerollPart(
  part: RollNode,
  beside: TableNode['segs'],
  own: readonly RollTable[] = [],
  random: Random = Math.random,
): RollNode {
  if ('dice' in part) return rollDice(part.dice, random);
  if ('pick' in part) return rollPick(part.pick, random);
  const table = findTable(part.id, own);
  return table ? rollOn(table, { own, random, left: MAX_PARTS }, 1, beside) : part;
}

export function resultText(node: RollNode): string {
  const text = node.segs.map((seg) => (typeof seg === 'string' ? seg : resultText(seg))).join('');
  const traits = 'traits' in node ? (node.traits ?? []) : [];
  return [text, ...traits.map((trait) => upperFirst(resultText(trait.node)))].join(' ');
}

export function rollTableText(
  table: RollTable,
  own: readonly RollTable[] = [],
  random: Random = Math.random,
): string {
  return table.entries.length ? resultText(rollTable(table, own, random)) : '';
}

/** What is chosen on a table with tiers or regions. */
export interface TableChoice {
  tier?: number;
  /** Which of the table's regions, or the id of a place's own encounter table. */
  region?: number | string;
}

/** The table as it is rolled for the chosen tier or region. */
export function adaptTable(
  table: RollTable,
  { tier = 0, region = 0 }: TableChoice = {},
  own: readonly RollTable[] = [],
): RollTable {
  if (table.tiers) {
    const tierTable = findTable(table.tiers[tier]?.[1] ?? '', own);
    return tierTable ? { ...table, entries: tierTable.entries } : table;
  }
  if (!table.regions && !table.entries.some((entry) => entry.includes('{region}'))) return table;
  const id = typeof region === 'string' ? region : (table.regions?.[region]?.[1] ?? 'enc-road');
  return { ...table, entries: table.entries.map((entry) => entry.replace('{region}', `{${id}}`)) };
}
