import type { Line } from '@main/notes/files/pdf/lines';
import {
  isAbove,
  ordersInHalves,
  otherOrders,
  type Run,
  readingOrder,
  runsOf,
} from '@main/notes/files/pdf/readingOrder';
import { isFinished } from './creatureLines';
import { SIZES } from './readCreature';
import { itemHead } from './readItem';
import { spellHead } from './readSpell';
import { HIGHER, labelled, sectionOf } from './words';

/**
 * The order in which the pages of a book are read. A file has the columns of a page in order, also where a stat block
 * has columns of its own; but boxes may come last in it. Then the place of things decides, and what the sentences and
 * the stat blocks say: whichever order they go on in is the right one.
 */
export class PageOrder {
  /** Where the page before ended. */
  #before: End = { text: '', rank: 0 };

  next(lines: readonly Line[], width: number): Run[] {
    const drawn = runsOf(lines, width);
    const order = isInOrder(drawn) ? drawn : this.#best(lines, drawn, width);
    this.#before = endOf(order, this.#before);
    return order;
  }

  /** What was recognised has no order of its own: only its place counts, unless that breaks the text apart. */
  nextOfScan(lines: readonly Line[], width: number): Run[] {
    const usual = readingOrder(lines, width);
    const flow = flowOf(usual, this.#before) + SURELY_BETTER;
    const others = ordersInHalves(usual).map((order) => ({
      order,
      flow: flowOf(order, this.#before),
    }));
    const best = others.reduce((a, b) => (b.flow > a.flow ? b : a), { order: usual, flow });
    this.#before = endOf(best.order, this.#before);
    return best.order;
  }

  #best(lines: readonly Line[], drawn: Run[], width: number): Run[] {
    const orders = [readingOrder(lines, width), drawn, ...otherOrders(drawn)];
    const flows = orders.map(
      (order) => flowOf(order, this.#before) + (order === drawn ? 0 : keptIn(order, drawn)),
    );
    return orders[flows.indexOf(Math.max(...flows))]!;
  }
}

/** More than one sentence that goes on somewhere else. */
const SURELY_BETTER = 2;

const isInOrder = (runs: readonly Run[]): boolean =>
  !runs.some((run, at) => runs.slice(0, at).some((other) => isAbove(run, other)));

/** How much of the file's order is kept, from 0 to 1. */
function keptIn(order: readonly Run[], drawn: readonly Run[]): number {
  const kept = order.filter((run, at) => {
    const place = drawn.findIndex(({ lines }) => lines[0] === run.lines[0]);
    return at > 0 && place > 0 && drawn[place - 1]!.lines[0] === order[at - 1]!.lines[0];
  });
  return kept.length / order.length;
}

interface End {
  text: string;
  /** Which part of a stat block was read last. */
  rank: number;
}

const endOf = (runs: readonly Run[], before: End): End =>
  runs.reduce(
    (end, { lines }) =>
      lines.reduce(({ rank }, { text }) => ({ text, rank: rankOf(plain(text)) ?? rank }), end),
    before,
  );

const plain = (text: string): string =>
  text.replace(/^(?:#+ |\[f\d+\] )\**/, '').replace(/\**$/, '');

const TYPE = new RegExp(`^${SIZES}\\s.*[,)]`);
const SECTIONS = ['TRAIT', 'ACTION', 'BONUS_ACTION', 'REACTION', 'LEGENDARY_ACTION'];
const HEAD = 1;
const FIRST_SECTION = 2;
const LAST_SECTION = FIRST_SECTION + SECTIONS.length - 1;

/** The parts of a stat block follow each other: its type, its figures, and its sections. */
function rankOf(text: string): number | null {
  if (text.length > 100) return null;
  if (TYPE.test(text)) return 0;
  const section = sectionOf(text);
  if (section) return FIRST_SECTION + SECTIONS.indexOf(section);
  return labelled(text) ? HEAD : null;
}

/** No trait is one. */
const ATTACK = /\b(?:Melee|Ranged)\b.{0,20}\bAttack(?: Roll)?:/i;

/** What stands below the name of a spell or an item: its text must follow. */
const isHead = (text: string): boolean => itemHead(text) !== null || spellHead(text) !== null;

const LEGENDARY = /^\p{Lu}[^.]{2,40} \(Costs \d Actions\)/u;

/** How well sentences and stat blocks go on from one run to the next. */
function flowOf(runs: readonly Run[], before: End): number {
  let flow = 0;
  let last = before;
  let labels = new Set<string>();
  let isCreature: boolean | null = null;
  for (const run of runs) {
    const start = plain(run.lines[0]!.text);
    const isOpen = last.text.length > 30 && !isFinished(last.text.trim());
    if (last.text && !last.text.startsWith('#')) {
      if (/^[\p{Ll}(]/u.test(start)) flow += isOpen ? 2 : -2;
      else if (isOpen) flow--;
    }
    for (const { text } of run.lines) {
      const own = rankOf(plain(text));
      const rank = own ?? last.rank;
      const label = own === HEAD ? labelled(plain(text))!.label : '';
      if (own === 0) labels = new Set();
      const isTwice =
        own === last.rank && own !== HEAD ? own < LAST_SECTION : labels.has(label) && rank === HEAD;
      // Its figures stand right below its type, and something else below them.
      const isFar = last.rank === 0 && rank > HEAD;
      const isOther =
        own === null && rank === HEAD && text.startsWith('#') && /\p{L}{4}/u.test(text);
      const isElsewhere =
        (rank === FIRST_SECTION && ATTACK.test(text)) ||
        (rank < LAST_SECTION && LEGENDARY.test(plain(text)));
      const isBare = text.startsWith('#') && isHead(plain(last.text));
      if (own === 0) isCreature = true;
      else if (isHead(plain(text))) isCreature = false;
      const isForeign = isCreature
        ? HIGHER.test(plain(text))
        : isCreature === false && own !== null;
      const isWrong =
        (rank < last.rank && rank > 0) || isTwice || isFar || isOther || isElsewhere || isBare;
      if (isWrong || isForeign) flow -= 3;
      if (label) labels.add(label);
      last = { text, rank };
    }
  }
  return flow;
}
