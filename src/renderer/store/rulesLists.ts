import { byName, compareNames } from '@shared/basics/byName';
import { useEffect } from 'react';
import { create, type StoreApi, type UseBoundStore } from 'zustand';
import { callChannel } from './callChannel';
import { onRulesReset, useRulesVersion } from './campaignReset';

/*
 * The rules' spells, creatures and items, with those of the campaign's rule books. A window asks for
 * each list when something first needs it, and keeps it until the rule books change:
 *
 *   const { list, failure } = useRulesList(srdMonsters); // in a component
 *   const monsters = await srdMonsters.ask(); // elsewhere; fails with a sentence
 */

const NOTHING = { list: null, failure: null };

export const srdMonsters = rulesList(async () =>
  (await callChannel('srd:monsters')).toSorted(byName),
);

export const srdItems = rulesList(async () => (await callChannel('srd:items')).toSorted(byName));

/** Weapons; and spells by level, then by name. */
export const srdAttacks = rulesList(async () => {
  const { spells, ...rest } = await callChannel('srd:attacks');
  const inOrder = spells.toSorted((a, b) => a.level - b.level || compareNames(a.name, b.name));
  return { ...rest, spells: inOrder };
});

/** All chapters of the rules, with what the program tells of magic, planes and other books. */
export const rulesEntries = rulesList(async () => {
  const [{ attribution, entries }, { everyRule }] = await Promise.all([
    callChannel('rules:srd'),
    import('@shared/reference/everyRule'),
  ]);
  return { attribution, entries: everyRule(entries) };
});

interface Held<List> {
  /** null until it has come. */
  list: List | null;
  /** Why it hasn't. */
  failure: string | null;
}

export interface RulesList<List> {
  /** The list, asked for if it isn't there. After a failure the next one to ask tries again. */
  ask(): Promise<List>;
  useHeld: UseBoundStore<StoreApi<Held<List>>>;
}

/**
 * What a component shows of a list: draws it again when it comes, fails or changes. A part that can do
 * without it for now doesn't ask.
 */
export function useRulesList<List>({ ask, useHeld }: RulesList<List>, isWanted = true): Held<List> {
  const version = useRulesVersion();
  // biome-ignore lint/correctness/useExhaustiveDependencies: it moves when the list was dropped
  useEffect(() => {
    if (isWanted) ask().catch(() => {}); // the failure is held
  }, [ask, version, isWanted]);
  return useHeld();
}

/** A list that follows the rule books, or whatever is made of such lists. */
export function rulesList<List>(load: () => Promise<List>): RulesList<List> {
  const useHeld = create<Held<List>>(() => NOTHING);
  let asked: Promise<List> | null = null;

  const ask = () => {
    if (asked) return asked;
    useHeld.setState(NOTHING);
    const asking = load();
    asked = asking;
    // The rule books can change while an answer is on its way: that one is no longer wanted.
    asking.then(
      (list) => {
        if (asked === asking) useHeld.setState({ list });
      },
      (error: Error) => {
        if (asked !== asking) return;
        asked = null;
        useHeld.setState({ failure: error.message });
      },
    );
    return asking;
  };
  onRulesReset(() => {
    asked = null;
    useHeld.setState(NOTHING);
  });
  return { ask, useHeld };
}
