import { upperFirst } from '@shared/basics/upperFirst';
import { findTable } from '@shared/combat/rollTables/findTable';
import {
  adaptTable,
  type RollNode,
  rerollPart,
  resultText,
  rollTable,
  rollTrait,
  type TableNode,
} from '@shared/combat/rollTables/roll';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import { useEffect, useState } from 'react';
import { rememberRoll, rewordRoll } from './recentRolls';

/** What a change of the result can be taken back to. */
interface Shown {
  result: TableNode | null;
  /** Which of the recent rolls it is. */
  rolledAt: number;
  /** The card that was made of it. */
  placed: { id: string; name: string } | null;
}

const MOST = 30;
export const FIRST_TABLE = 'npc';

/** The table that is open, what was rolled on it, and how it was before. */
export function useRolls(own: readonly RollTable[], first = FIRST_TABLE) {
  const [tableId, setTableId] = useState(first);
  const [choice, setChoice] = useState({ tier: 0, region: 0 });
  const [shown, setShown] = useState<Shown>({ result: null, rolledAt: 0, placed: null });
  const [before, setBefore] = useState<readonly Shown[]>([]);
  const table = findTable(tableId, own) ?? findTable(FIRST_TABLE)!;

  /** The recent roll says the same as the result. */
  const show = (next: Shown) => {
    if (next.result) rewordRoll(next.rolledAt, textOf(next.result));
    setShown(next);
  };
  const rollAs = (chosen: typeof choice) => {
    const result = rollTable(adaptTable(table, chosen, own), own);
    const rolledAt = rememberRoll({ name: table.name, text: textOf(result) });
    setShown({ result, rolledAt, placed: null });
  };
  const keep = () => setBefore([...before, shown].slice(-MOST));
  /** The same roll with another part. */
  const change = (result: TableNode) => {
    keep();
    show({ ...shown, result });
  };

  // A screen that has just opened shows what it is for.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => rollAs(choice), []);

  return {
    table,
    choice,
    ...shown,
    canUndo: before.length > 0,
    open(id: string) {
      setTableId(id);
      setChoice({ tier: 0, region: 0 });
      setBefore([]);
      setShown({ ...shown, result: null, placed: null });
    },
    roll() {
      if (shown.result) keep();
      rollAs(choice);
    },
    /** Another region or tier is rolled at once. */
    choose(chosen: Partial<typeof choice>) {
      const next = { ...choice, ...chosen };
      setChoice(next);
      setBefore([]);
      rollAs(next);
    },
    /** Rolls one part again: one of the result's own, or one of a trait's. */
    reroll(part: RollNode, traitKey?: string) {
      const { result } = shown;
      if (!result) return;
      const again = (node: TableNode): TableNode => ({
        ...node,
        segs: node.segs.map((seg) => (seg === part ? rerollPart(part, node.segs, own) : seg)),
      });
      const traits = result.traits?.map((trait) =>
        trait.key === traitKey ? { ...trait, node: again(trait.node) } : trait,
      );
      change(traitKey ? { ...result, traits } : again(result));
    },
    addTrait(key: string) {
      const { result } = shown;
      const order = table.traits ?? [];
      const entry = order.find(([one]) => one === key)?.[2];
      if (!result || !entry) return;
      const traits = [...(result.traits ?? []), { key, node: rollTrait(entry, own) }];
      const placeOf = (trait: { key: string }) => order.findIndex(([one]) => one === trait.key);
      change({ ...result, traits: traits.sort((a, b) => placeOf(a) - placeOf(b)) });
    },
    removeTrait(key: string) {
      const { result } = shown;
      if (!result) return;
      change({ ...result, traits: result.traits?.filter((trait) => trait.key !== key) });
    },
    undo() {
      const last = before.at(-1);
      if (!last) return;
      setBefore(before.slice(0, -1));
      show(last);
    },
    placedAs(placed: Shown['placed']) {
      setShown((now) => ({ ...now, placed }));
    },
  };
}
export type Rolls = ReturnType<typeof useRolls>;

const textOf = (node: TableNode) => upperFirst(resultText(node));
